#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// Has the same colour as another image.
class ImgCopy : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { img = Get<engine::Image>(); }
    void OnLateFrame() override { img->SetColour(targetImg->Colour()); }

    engine::Ref<engine::Image> img, targetImg;
};

}  // namespace Orvale
