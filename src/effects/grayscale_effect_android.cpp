#include "effects/grayscale_effect_android.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/render/camera.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GrayscaleEffectAndroid, rampOffset)

// The view is as grey as the strongest of those beside each other wants it.
void GrayscaleEffectAndroid::Show(float next) {
    amount = next;
    float most = 0;
    for (const auto& effect : Object().GetAll<GrayscaleEffectAndroid>())
        most = std::max(most, effect->amount * (1 - effect->rampOffset));
    if (const auto camera = Get<Camera>()) camera->SetGrey(most);
}

void GrayscaleEffectAndroid::OnDisable() {
    transition.Kill();
    Show(0);
}

void GrayscaleEffectAndroid::SmoothTransition(float duration) {
    if (duration <= 0) return log::Warning("SmoothTransition() called with non-positive duration.");
    const float from = transition.IsRunning() ? amount : 0;
    transition.Kill();
    Show(from);
    const auto fade = [this, from](float t) {
        Show(t < 0.5f ? Lerp(from, 1, Eased(Ease::OutExpo, 2 * t)) : 1 - Eased(Ease::InExpo, 2 * t - 1));
    };
    transition = Tween::Run(*this, duration, fade).Ease(Ease::Linear).Unscaled();
}

}  // namespace Orvale
