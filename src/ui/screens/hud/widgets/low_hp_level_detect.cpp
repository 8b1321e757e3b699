#include "ui/screens/hud/widgets/low_hp_level_detect.h"

#include "services/auto_detect_country.h"

namespace Orvale {

DESCRIBE(LowHPLevelDetect, sprs, color10PercentHPalpha, color30PercentHPalpha, color50PercentHPalpha,
         tweenToAlphaValue, tweenToAlphaTime, SetColor)

// The edges are green in South Korea, where the game shows neither gore nor red warnings.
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

void LowHPLevelDetect::SetColorAll(float alpha) {
    constexpr int kPulses = 20;  // ten pulses: the way there and the way back count separately
    // Each hit on the player calls this. If every call began a new pulse, quick hits would make the edges
    // flash.
    if (pulse.IsRunning() && pulseStart == alpha) return;
    pulseStart = alpha;
    for (const auto& edge : sprs) {
        engine::Tween::KillAllOf(*edge);
        edge->SetAlpha(alpha);
        pulse = edge->FadeTo(tweenToAlphaValue, tweenToAlphaTime);
        pulse.Loops(kPulses, engine::Tween::Loop::BackAndForth);
    }
}

}  // namespace Orvale
