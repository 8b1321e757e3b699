/*
 * Closes the list when the selection leaves it.
 */
#include "unused/ui/screens/mission/ui_popup_element.h"

namespace Orvale {

DESCRIBE(UIPopupElement)

void UIPopupElement::OnSelect(bool isSelected, const engine::SceneObject* next) {
    const auto other = next ? next->Get<UIPopupElement>() : nullptr;
    // A null next, or one without this component, counts as outside the list.
    if (!isSelected && !(other && other->popupList == popupList)) popupList->SetActive(false);
}

}  // namespace Orvale
