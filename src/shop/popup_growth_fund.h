#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// A popup on the map that tells the player how much gold the growth fund pays, and leads to the fund in the
// shop.
class PopupGrowthFund : public View {
    DESCRIBED(View)
private:
    void PreRender() override;
    void OnFrame() override;
    void OnClickClosePopUp();
    void OnClickGoNow();

    engine::Ref<engine::Label> txt_FirstRewardAmount, txt_TotalRewardAmount;
    engine::Ref<engine::Button> txt_GoNow;  // a button, in spite of its name
    bool isLeaving = false;  // whether the popup is closing; never reset, as a closed popup is destroyed
};

}  // namespace Orvale
