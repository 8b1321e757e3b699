#pragma once

#include <functional>

#include "engine/core/ease.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"

namespace Orvale {

// There, and after a while back again.
struct CameraStroke {
    float by = 0;  // degrees, or metres
    float seconds = 0, hold = 0, back = 1;
    engine::Ease backEase = engine::Ease::InOutCubic;

    float Length() const { return by != 0 ? seconds + hold + back : 0; }
    float At(float time) const;
};

// Brings the player's view closer for some seconds, while he only watches: a smaller field of view, and a
// step forward and up.
class CameraPush {
public:
    // `onComplete` runs when the step forward has been taken back.
    void Begin(const CameraStroke& zoom, const CameraStroke& forward, const CameraStroke& up = {},
               std::function<void()> onComplete = {});
    void End();  // at once

private:
    void Show(float zoom, engine::Vec3 step) const;

    engine::Tween tween;
    engine::Subscription completion;
};

}  // namespace Orvale
