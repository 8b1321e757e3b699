#include "ui/parts/button_click_scale.h"

namespace Orvale {

DESCRIBE(ButtonClickScale, scaleTime, scaleValue, originalValue)

void ButtonClickScale::OnFrame() {
    const bool wasDown = isDown;
    isDown = main_Button->IsPressed() && main_Button->IsInteractable();
    if (isDown == wasDown) return;
    scaling.Kill();
    const engine::Vec3 scale = isDown ? engine::Vec3::One() * scaleValue : originalValue;
    scaling = engine::Tween::Scale(Object(), scale, scaleTime).Unscaled();
}

}  // namespace Orvale
