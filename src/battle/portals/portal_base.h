#pragma once

#include <string>

#include "engine/animation/animator.h"

namespace Orvale {

class ChildAnimEventListener;

// Portal describes the states. None is a portal that is stopped.
DESCRIBED_ENUM(PortalState, int, None = 0, Begin = 1, Bite = 2, Hide = 3, Release = 4)

// The base of a portal's entries and of its exit. The model rises from the ground and sinks back into it.
class PortalBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ChildTrigger(const std::string& name) = 0;  // an event of the model's animation
    virtual void SetState(PortalState state) { State = state; }
    void ShowPortal();  // the model rises
    void HidePortal();  // the model sinks

protected:
    void OnCreate() override;
    void MovePortal(engine::Vec3 to);

    engine::Ref<ChildAnimEventListener> animListener;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::SceneObject> model, idleFx;
    engine::Vec3 showPos, hidePos;  // the model's places above and in the ground
    float moveDur = 0.2f;           // seconds
    PortalState State = PortalState::None;
};

}  // namespace Orvale
