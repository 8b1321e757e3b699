#pragma once

#include <optional>
#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

// Marks around the crosshair that are coloured as one, and flash to tell what a shot did.
class AutoAimPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetColor(const engine::Colour& colour);
    // Shows, shrinks to half and goes. With a colour it also fades, and stands a little askew.
    void Flash(float seconds, std::optional<engine::Colour> colour = {});

private:
    std::vector<engine::Ref<engine::Image>> listTarget;
    engine::Tween flash;
};

}  // namespace Orvale
