#pragma once

#include <optional>
#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

// A group of marks around the crosshair. Some groups flash to tell the player that he has hit or killed an
// enemy. Another one is the crosshair of guns that aim by themselves, which gave this class its name.
class AutoAimPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetColor(const engine::Colour& colour);
    // Shows the marks for so many seconds, while they shrink to half their size. With a colour they also
    // fade, and are turned a little at random, so that each hit looks different.
    void Flash(float seconds, std::optional<engine::Colour> colour = {});

private:
    std::vector<engine::Ref<engine::Image>> listTarget;  // the marks
    engine::Tween flash;
};

}  // namespace Orvale
