#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

// Explains the rules of a pass.
class PopUpPassRule : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

private:
    void OnClickClosePopUp();

    // The pass, if the popup's template names one. Otherwise this is NONE, and the screen that opens the
    // popup has stored the pass in UIState::passRuleData.
    EventID eventId{};
    engine::ListOf<engine::Label> lst_TextRule;
};

// Offers the raid pass, after the player has tapped something that needs this pass.
class PopUpIntroducePass : public View {
    DESCRIBED(View)
private:
    void OnClickBuyPass();
    void OnClickClosePopUp();
};

}  // namespace Orvale
