#pragma once

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

// A way that the ground doesn't show: a jump over a fence, a climb through a window. Agents of its type take
// it in a straight line; for more than that, look for those whose NavigationAgent::Link() it is.
class NavigationLink final : public Component {
    DESCRIBED(Component)
public:
    AgentTypeId Type() const { return agentType; }
    void SetType(AgentTypeId type);
    // Either end is this link's own object when absent. Ends further than a metre from the mesh join nothing.
    Vec3 Start() const { return start ? start->Position() : Position(); }
    Vec3 End() const { return end ? end->Position() : Position(); }
    SceneObject& StartObject() const;
    SceneObject& EndObject() const;
    void SetEnds(Ref<SceneObject> from, Ref<SceneObject> to);
    bool GoesBothWays() const { return bothWays; }
    int Area() const { return area.empty() ? 0 : Navigation::AreaNamed(area); }

    // Grows whenever a link appears, changes or goes.
    static std::uint64_t Changes();

private:
    void OnEnable() override;
    void OnDisable() override;

    AgentTypeId agentType;
    Ref<SceneObject> start, end;
    bool bothWays = true;
    std::string area;  // the first one when empty
};

}  // namespace engine
