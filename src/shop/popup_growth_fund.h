#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// Tells of the growth fund, and leads to it in the store.
class PopupGrowthFund : public View {
    DESCRIBED(View)
private:
    void PreRender() override;
    void OnFrame() override;
    void OnClickClosePopUp();
    void OnClickGoNow();

    engine::Ref<engine::Label> txt_FirstRewardAmount, txt_TotalRewardAmount;
    engine::Ref<engine::Button> txt_GoNow;
    bool isLeaving = false;
};

}  // namespace Orvale
