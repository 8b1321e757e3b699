/*
 * Check changes the flag and the sprite together, so the two agree.
 */
#include "unused/ui/parts/ui_check_box.h"

namespace Orvale {

DESCRIBE(UICheckBox, isChecked, CheckSprite, OnClick)

void UICheckBox::Check(bool checked) {
    isChecked = checked;
    CheckSprite->SetActive(checked);
}

}  // namespace Orvale
