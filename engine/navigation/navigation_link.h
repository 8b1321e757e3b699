#pragma once

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

// Joins two places of the mesh between which there is no ground, such as the two sides of a fence. Agents of
// the link's type cross it in a straight line. For a jump or a climb, the game has to move an agent itself
// while NavigationAgent::Link() returns this link.
class NavigationLink final : public Component {
    DESCRIBED(Component)
public:
    AgentTypeId Type() const { return agentType; }
    void SetType(AgentTypeId type);
    // An end for which no object was set is at this link's own object. A link does nothing if one of its ends
    // is more than a metre away from the mesh.
    Vec3 Start() const { return start ? start->Position() : Position(); }
    Vec3 End() const { return end ? end->Position() : Position(); }
    SceneObject& StartObject() const;
    SceneObject& EndObject() const;
    void SetEnds(Ref<SceneObject> from, Ref<SceneObject> to);  // null for this link's own object
    bool GoesBothWays() const { return bothWays; }  // false: agents cross only from the start to the end
    // The index of the link's area. Only agents that may walk in this area use the link.
    int Area() const { return area.empty() ? 0 : Navigation::AreaNamed(area); }

    // This number grows whenever any link is switched on or off, or changes.
    static std::uint64_t Changes();

private:
    void OnEnable() override;
    void OnDisable() override;

    AgentTypeId agentType;
    Ref<SceneObject> start, end;
    bool bothWays = true;
    std::string area;  // empty for the first of Navigation::Areas
};

}  // namespace engine
