/*
 * Drives one number of a material up to 1 and back to 0 in a sequence of two tweens. The number is
 * also set to 0 at the scene's start and on disabling.
 */
#include "unused/effects/grayscale_effect.h"

#include "engine/core/tween.h"

namespace Orvale {

DESCRIBE(GrayscaleEffect, grayscaleMaterial, SmoothTransition)

void GrayscaleEffect::Reset() {
    if (grayscaleMaterial) grayscaleMaterial->Set(SaturationAmountID, 0.0f);
}

void GrayscaleEffect::SmoothTransition(float duration) {
    if (duration <= 0 || !grayscaleMaterial) return;
    engine::Material& material = *grayscaleMaterial;
    // Ends a transition still under way, as two would write the same number in turns.
    engine::Tween::KillAllOf(material);
    // Each way takes half the time, so a duration of 2 gives one second up and one down.
    const auto fade = [&](float end, engine::Ease ease) {
        return engine::Tween::To(
                   material, [&material] { return material.Number(SaturationAmountID); },
                   [&material](float amount) { material.Set(SaturationAmountID, amount); }, end, duration / 2)
            .Ease(ease);
    };
    engine::Sequence(material)
        .Append(fade(1, engine::Ease::OutExpo))
        .Append(fade(0, engine::Ease::InExpo))
        .Play();
}

}  // namespace Orvale
