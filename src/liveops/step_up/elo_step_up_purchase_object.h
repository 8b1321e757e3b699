#pragma once

#include <vector>

#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "engine/render/picture.h"

namespace Orvale {

DESCRIBED_ENUM(ELO_SUPForm, int, Form1 = 0, Form2 = 1)

// How the cards of a style look.
struct ELO_SUPContainObject {
    DESCRIBED_RECORD()
    ELO_SUPContainObjectStyle style = ELO_SUPContainObjectStyle::Gray;
    engine::Colour ItemTextTitleColor;
    engine::Ref<engine::Picture> ItemBGSprite;
};

// How a step-up event looks, and whether its steps also wait for their day. Its bundle brings it.
class ELO_StepUpPurchaseObject : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // The first one, if none has this style.
    const ELO_SUPContainObject& GetELO_SUPObjectByStyle(ELO_SUPContainObjectStyle style) const;

    ELO_SUPForm Form = ELO_SUPForm::Form1;  // Form2 waits
    std::vector<ELO_SUPContainObject> listSUPContainObject;
};

}  // namespace Orvale
