#include "ui/parts/button_click_scale.h"

namespace Orvale {

DESCRIBE(ButtonClickScale, scaleTime, scaleValue, originalValue)

void ButtonClickScale::OnFrame() {
    const bool isDownNow = main_Button->IsPressed() && main_Button->IsInteractable();
    if (std::exchange(isDown, isDownNow) == isDownNow) return;
    scaling.Kill();
    scaling =
        engine::Tween::Scale(Object(), isDown ? engine::Vec3::One() * scaleValue : originalValue, scaleTime)
            .Unscaled();
}

}  // namespace Orvale
