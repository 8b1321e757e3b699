#pragma once

#include "engine/ui/widgets.h"
#include "terms/event_id.h"
#include "ui/view.h"

namespace Orvale {

// The rules of a pass, line by line.
class PopUpPassRule : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

private:
    void OnClickClosePopUp();

    EventID eventId{};  // none: that in UIState::passRuleData, where who opens the popup has put it
    engine::ListOf<engine::Label> lst_TextRule;
};

// He has tapped something that only the raid pass allows: sells him one.
class PopUpIntroducePass : public View {
    DESCRIBED(View)
private:
    void OnClickBuyPass();
    void OnClickClosePopUp();
};

}  // namespace Orvale
