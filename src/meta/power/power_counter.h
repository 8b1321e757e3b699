#pragma once

#include <optional>
#include <string>

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// What the overlay and the popup share: the power runs up while its increase runs down.
class PowerCounter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kWait = 2, kCount = 1, kFade = 0.5f;  // seconds
    using Writer = std::string (*)(double);

    // Shows the beginning, and gives the tween that counts.
    engine::Tween Count(double from, double to, double increase, Writer write);

    static void Reappear(engine::SceneObject& object);                   // plays its motions again
    static bool RunsOut(std::optional<float>& elapsed, float duration);  // true once, when the time is over

    engine::Ref<engine::Label> txtUserPower, txtPowerIncrease;
    engine::Ref<engine::Image> imgIconIncrease;

private:
    std::optional<engine::Colour> oldTextColor;
};

}  // namespace Orvale
