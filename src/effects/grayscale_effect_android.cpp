#include "effects/grayscale_effect_android.h"

#include "engine/core/log.h"
#include "engine/core/tween.h"
#include "engine/render/camera.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GrayscaleEffectAndroid, rampOffset)

void GrayscaleEffectAndroid::Show(float next) {
    amount = next;
    if (const auto camera = Get<Camera>()) camera->SetGrey(amount * (1 - rampOffset));
}

void GrayscaleEffectAndroid::OnDisable() {
    Tween::KillAllOf(*this);
    Show(0);
}

void GrayscaleEffectAndroid::SmoothTransition(float duration) {
    if (duration <= 0) return log::Warning("SmoothTransition() called with non-positive duration.");
    Tween::KillAllOf(*this);
    Show(0);
    const auto fade = [this](float t) {
        Show(t < 0.5f ? Eased(Ease::OutExpo, 2 * t) : 1 - Eased(Ease::InExpo, 2 * t - 1));
    };
    Tween::Run(*this, duration, fade).Ease(Ease::Linear).Unscaled();
}

}  // namespace Orvale
