/*
 * Fades a canvas group with a tween, ending any fade still running first; Hide waits, then fades
 * from 1 to 0.
 */
#include "unused/ui/screens/hud/endless/fading_notice.h"

namespace Orvale {

DESCRIBE(FadingNotice, tweenalpha, AlphaPopup, HideWaveBonus)

void FadingNotice::AlphaPopup(float from, float to) {
    fade.Kill();
    tweenalpha->SetAlpha(from);
    fade = engine::Tween::Run(
        *this, 1, [=, this](float t) { tweenalpha->SetAlpha(engine::Clamp01(from + (to - from) * t)); });
}

engine::Routine<> FadingNotice::Hide(float wait) {
    co_await engine::Seconds(wait);
    HideWaveBonus();
}

}  // namespace Orvale
