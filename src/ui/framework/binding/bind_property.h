#pragma once

#include "engine/scene/component.h"

namespace PimLibs::UI::DataBind {

// Copies a described field of one object to one of another, again and again. On each, it is that of the first
// component that has a field of the name.
class BindProperty : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(UpdateMethod, int, OnCallBind, OnUpdate, OnLateUpdate, OnFixedUpdate)

    void UpdateBind();
    void UpdateAt(UpdateMethod moment) {
        if (moment == updateMethod) UpdateBind();
    }

    engine::Ref<engine::SceneObject> source, destination;
    std::string sourceProperty, destinationProperty;
    UpdateMethod updateMethod = UpdateMethod::OnCallBind;

private:
    void OnFrame() override { UpdateAt(UpdateMethod::OnUpdate); }
    void OnLateFrame() override { UpdateAt(UpdateMethod::OnLateUpdate); }
    void OnPhysicsStep() override { UpdateAt(UpdateMethod::OnFixedUpdate); }
};

}  // namespace PimLibs::UI::DataBind
