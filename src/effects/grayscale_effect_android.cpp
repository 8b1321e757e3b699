#include "effects/grayscale_effect_android.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/render/camera.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GrayscaleEffectAndroid, rampOffset)

// A camera can have several of these effects. The strongest one decides how grey the view is.
void GrayscaleEffectAndroid::Show(float next) {
    amount = next;
    float strongest = 0;
    for (const auto& effect : Object().GetAll<GrayscaleEffectAndroid>())
        strongest = std::max(strongest, effect->amount * (1 - effect->rampOffset));
    if (const auto camera = Get<Camera>()) camera->SetGrey(strongest);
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
        const bool isFirstHalf = t < 0.5f;  // the view turns grey, then the colour comes back
        Show(isFirstHalf ? Lerp(from, 1, Eased(Ease::OutExpo, 2 * t)) : 1 - Eased(Ease::InExpo, 2 * t - 1));
    };
    transition = Tween::Run(*this, duration, fade).Ease(Ease::Linear).Unscaled();
}

}  // namespace Orvale
