#pragma once

#include <vector>

#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "engine/render/picture.h"

namespace Orvale {

// In names, ELO stands for live events ("EventLiveOps"), and SUP for the step-up purchase event. In an event
// of Form1, all steps can be taken on the first day. In Form2, one step opens on each day.
DESCRIBED_ENUM(ELO_SUPForm, int, Form1 = 0, Form2 = 1)

// The look of a step's card. Each step in the table names the style of its card.
struct ELO_SUPContainObject {
    DESCRIBED_RECORD()
    ELO_SUPContainObjectStyle style = ELO_SUPContainObjectStyle::Gray;
    engine::Colour ItemTextTitleColor;
    engine::Ref<engine::Picture> ItemBGSprite;
};

// The file `Data` in the bundle of a step-up event. It says how the event looks, and whether only one step
// opens on each day.
class ELO_StepUpPurchaseObject : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // If the list lacks this style, returns its first entry.
    const ELO_SUPContainObject& GetELO_SUPObjectByStyle(ELO_SUPContainObjectStyle style) const;

    ELO_SUPForm Form = ELO_SUPForm::Form1;
    std::vector<ELO_SUPContainObject> listSUPContainObject;
};

}  // namespace Orvale
