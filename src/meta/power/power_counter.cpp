#include "meta/power/power_counter.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(PowerCounter, txtUserPower, txtPowerIncrease, imgIconIncrease)

engine::Tween PowerCounter::Count(double from, double to, double increase, Writer write) {
    if (!oldTextColor) oldTextColor = txtPowerIncrease->Colour();
    const auto show = [=, this](float t) {
        txtUserPower->SetText(write(from + (to - from) * t));
        txtPowerIncrease->SetText("+" + write(increase * (1 - t)));
    };
    show(0);
    txtPowerIncrease->SetColour(*oldTextColor);
    imgIconIncrease->SetAlpha(1);
    return engine::Tween::Run(*this, kCount, show);
}

void PowerCounter::Reappear(engine::SceneObject& object) {
    object.SetActive(false);
    object.SetActive(true);
}

bool PowerCounter::RunsOut(std::optional<float>& elapsed, float duration) {
    if (!elapsed) return false;
    *elapsed += engine::Time::Delta();
    if (*elapsed <= duration) return false;
    elapsed.reset();
    return true;
}

}  // namespace Orvale
