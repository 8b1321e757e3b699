#include "liveops/step_up/elo_step_up_purchase_object.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(ELO_SUPContainObject, style, ItemTextTitleColor, ItemBGSprite)
DESCRIBE(ELO_StepUpPurchaseObject, Form, listSUPContainObject)

const ELO_SUPContainObject& ELO_StepUpPurchaseObject::GetELO_SUPObjectByStyle(
    ELO_SUPContainObjectStyle style) const {
    const auto found = std::ranges::find(listSUPContainObject, style, &ELO_SUPContainObject::style);
    return found == listSUPContainObject.end() ? listSUPContainObject.front() : *found;
}

}  // namespace Orvale
