#pragma once

#include "engine/scene/component.h"

namespace PimLibs::UI::DataBind {

// Copies the value of a field from one object to a field of another object, for example in each frame. The
// field can be in any component. If several components of an object have a field of this name, the first one
// counts. Only described fields are found (engine/core/describe.h).
class BindProperty : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // When the value is copied: on a call of DataBindContext::UpdateBindProperty, in each frame, at the end
    // of each frame, or in each physics step.
    DESCRIBED_NESTED_ENUM(UpdateMethod, int, OnCallBind, OnUpdate, OnLateUpdate, OnFixedUpdate)

    void UpdateBind();                    // copies the value now
    void UpdateAt(UpdateMethod moment) {  // copies the value if `updateMethod` is this moment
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
