#pragma once

#include "engine/core/tween.h"
#include "engine/ui/image.h"

namespace Orvale {

// Fades an image out each time that it is shown.
class FadingImage : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<engine::Image> image;
    float duration = 2;
    engine::Tween fade;
};

}  // namespace Orvale
