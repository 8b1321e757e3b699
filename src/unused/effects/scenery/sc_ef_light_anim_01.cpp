/*
 * Waits DelayLight seconds, then sets the light's strength from the curve step by step. batDau
 * passes the turn: OnFrame takes it and starts a timer, whose callback sets the light and gives
 * the turn back.
 */
#include "unused/effects/scenery/sc_ef_light_anim_01.h"

#include <utility>

#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/light.h"

namespace Orvale {

DESCRIBE(SC_EF_LightAnim_01, LightAnimCurve, DelayLight, batDau, demAnim, getCurrTime)

void SC_EF_LightAnim_01::OnSceneStart() {
    engine::Timer::After(
        DelayLight, [this] { batDau = true; }, this);
}

void SC_EF_LightAnim_01::OnFrame() {
    constexpr float kStep = 0.05f;
    // Time also runs during the delay: with a DelayLight of 1, the first sample is taken at about
    // 1.05 on the curve, not at 0.
    currTime += engine::Time::Delta();
    if (!std::exchange(batDau, false)) return;
    const auto sample = [this] {
        demAnim += kStep;
        Get<engine::Light>()->SetStrength(LightAnimCurve.At(currTime));
        batDau = true;
    };
    engine::Timer::After(kStep, sample, this);
}

}  // namespace Orvale
