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

    EventID eventId{};  // none: the one that was asked for
    engine::ListOf<engine::Label> lst_TextRule;
};

// What he wants takes the raid pass.
class PopUpIntroducePass : public View {
    DESCRIBED(View)
private:
    void OnClickBuyPass();
    void OnClickClosePopUp();
};

}  // namespace Orvale
