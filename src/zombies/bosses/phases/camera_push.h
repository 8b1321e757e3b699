#pragma once

#include <functional>

#include "engine/core/ease.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"

namespace Orvale {

// One movement of a CameraPush: a value rises from 0 to `by`, stays there, and goes back to 0.
struct CameraStroke {
    float by = 0;                           // degrees for a zoom, metres for a step
    float seconds = 0, hold = 0, back = 1;  // how long the value rises, stays and goes back
    engine::Ease backEase = engine::Ease::InOutCubic;

    float Length() const { return by != 0 ? seconds + hold + back : 0; }
    float At(float time) const;
};

// Brings the player's view closer for some seconds, so that he sees better what a boss does. The field of
// view becomes smaller (zoom), and the camera takes a step forward and up.
class CameraPush {
public:
    // `onComplete` is called at the end of the step forward, even if the other movements last longer.
    void Begin(const CameraStroke& zoom, const CameraStroke& forward, const CameraStroke& up = {},
               std::function<void()> onComplete = {});
    void End();  // puts the view back at once, and never calls `onComplete`

private:
    void Show(float zoom, engine::Vec3 step) const;

    engine::Tween tween;
    engine::Subscription completion;
};

}  // namespace Orvale
