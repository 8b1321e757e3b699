#pragma once

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

// A wall or a ceiling for agents of one type: a rectangle in its object's x and z, with its object's up as
// its own. It is in the area "Wall", only links lead onto it, and it stays where it is when the scene starts.
class NavigationWall final : public Component {
    DESCRIBED(Component)
public:
    AgentTypeId agentType;
    Vec2 size{1, 1};  // in metres, whatever the scale; the middle of an agent gets everywhere within
};

}  // namespace engine
