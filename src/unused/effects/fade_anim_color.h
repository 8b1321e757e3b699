#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// Colours an image between two colours. A clip drives `blend`.
class FadeAnimColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::Image> image;
    engine::Colour startColor, endColor;
    float blend = 1;
};

}  // namespace Orvale
