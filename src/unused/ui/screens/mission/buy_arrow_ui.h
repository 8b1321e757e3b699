#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The dialog for arrow tickets, which are gone. It shows what its template holds.
class BuyArrowUI : public engine::Component {
    DESCRIBED(engine::Component)
    void BtnClick_OK() {}
    void BtnClick_Cancel() {}

    engine::Ref<engine::SceneObject> go_convertTicket, go_buyTicket;
    engine::Ref<engine::Label> lbl_title, lbl_content, lbl_ticketInfo, lbl_price, lbl_amount;
};

}  // namespace Orvale
