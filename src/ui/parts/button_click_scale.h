#pragma once

#include "engine/ui/button.h"

namespace Orvale {

// Makes the button on its object give way under a finger, and spring back.
class ButtonClickScale : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { main_Button = Get<engine::Button>(); }
    void OnFrame() override;

    engine::Ref<engine::Button> main_Button;
    float scaleTime = 0.25f, scaleValue = 1;
    engine::Vec3 originalValue = engine::Vec3::One();
    bool isDown = false;
    engine::Tween scaling;
};

}  // namespace Orvale
