#include "ui/screens/hud/widgets/low_hp_level_detect.h"

#include "services/auto_detect_country.h"

namespace Orvale {

DESCRIBE(LowHPLevelDetect, sprs, color10PercentHPalpha, color30PercentHPalpha, color50PercentHPalpha,
         tweenToAlphaValue, tweenToAlphaTime, SetColor)

void LowHPLevelDetect::OnCreate() {
    for (const auto& edge : sprs)
        edge->SetColour(AutoDetectCountry::IsKR() ? engine::Colour{0, 1, 0, 1} : engine::Colour{1, 0, 0, 1});
}

void LowHPLevelDetect::SetColor(float healthShare) {
    SetColorAll(healthShare <= 0.1f   ? color10PercentHPalpha
                : healthShare <= 0.3f ? color30PercentHPalpha
                : healthShare <= 0.5f ? color50PercentHPalpha
                                      : 0);
}

// Blow after blow it throbs on as it did: anew with each of them, it would flash.
void LowHPLevelDetect::SetColorAll(float alpha) {
    if (throb.IsRunning() && throbsFrom == alpha) return;
    throbsFrom = alpha;
    for (const auto& edge : sprs) {
        engine::Tween::KillAllOf(*edge);
        edge->SetAlpha(alpha);
        throb = edge->FadeTo(tweenToAlphaValue, tweenToAlphaTime);
        throb.Loops(20, engine::Tween::Loop::BackAndForth);
    }
}

}  // namespace Orvale
