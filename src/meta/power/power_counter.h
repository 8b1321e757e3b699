#pragma once

#include <optional>
#include <string>

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Shows how the player's power rises: the power counts up while the number of its increase counts down to 0.
class PowerCounter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Seconds before the power begins to count, while it counts, and while the increase fades out.
    static constexpr float kWait = 2, kCount = 1, kFade = 0.5f;
    using Writer = std::string (*)(double);

    // Shows the first numbers, and returns the tween that counts. `write` turns a power into a text.
    engine::Tween Count(double from, double to, double increase, Writer write);

    static void Reappear(engine::SceneObject& object);  // plays the object's animations from the beginning
    // Call this in each frame. It adds the time to `elapsed`, and returns true once, when `duration` seconds
    // are over. `elapsed` is empty while no time is measured.
    static bool RunsOut(std::optional<float>& elapsed, float duration);

    engine::Ref<engine::Label> txtUserPower, txtPowerIncrease;
    engine::Ref<engine::Image> imgIconIncrease;

private:
    // The colour of the increase in the template. It changes while the power counts, and is then restored.
    std::optional<engine::Colour> oldTextColor;
};

}  // namespace Orvale
