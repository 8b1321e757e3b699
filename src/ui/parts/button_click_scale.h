#pragma once

#include "engine/ui/button.h"

namespace Orvale {

// Changes the size of the button on this object while the player presses it.
class ButtonClickScale : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { main_Button = Get<engine::Button>(); }
    void OnFrame() override;

    engine::Ref<engine::Button> main_Button;
    float scaleTime = 0.25f;                           // real seconds
    float scaleValue = 1;                              // the scale of the pressed button
    engine::Vec3 originalValue = engine::Vec3::One();  // the scale of the released button
    bool isDown = false;
    engine::Tween scaling;
};

}  // namespace Orvale
