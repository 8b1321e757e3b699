#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A shooting target that comes up after some time. No scene has any.
class TargetObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(Status, int, InActive = 0, Appear = 1, Active = 2, Hit = 3, Hide = 4, Done = 5)

    bool IsWaiting() const { return status == Status::InActive; }
    bool IsShowing() const { return status == Status::Appear || status == Status::Active; }
    void Active() { status = Status::Appear; }
    void ForceHide() { status = Status::Hide; }

    Status status = Status::InActive;
    float startfrom = 0;  // seconds until it comes up
};

}  // namespace Orvale
