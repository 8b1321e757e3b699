#pragma once

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

// A rectangle on a wall or a ceiling on which agents of one type can walk. It stretches along the x and z
// axes of its object, whose y axis points away from the wall. The rectangle belongs to the area "Wall", and
// agents get onto it only over a NavigationLink. It must not move after the scene's start.
class NavigationWall final : public Component {
    DESCRIBED(Component)
public:
    AgentTypeId agentType;
    // Metres along the object's x and z axes, whatever its scale. An agent's centre can go up to the edge.
    Vec2 size{1, 1};
};

}  // namespace engine
