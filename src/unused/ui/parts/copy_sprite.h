#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// Shows the same picture as another image.
class CopySprite : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { img = Get<engine::Image>(); }
    void OnLateFrame() override { img->SetPicture(target->ShownPicture()); }

    engine::Ref<engine::Image> img, target;
};

}  // namespace Orvale
