#pragma once

#include <memory>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class SweepRewardItem;
struct BoxItemData;

// Shows what a sweep has paid. The player has the cash already, however the popup closes; a box is
// opened by its button, so it does not close in another way until then.
class PopUpSweep : public View {
    DESCRIBED(View)
public:
    static void Open(int titleText, int cash, std::shared_ptr<BoxItemData> box = {});
    void PreRender() override;
    std::string GetBackWarning() const override;

private:
    void OnClaimRewardClick();

    engine::Ref<engine::Label> txtTittle;
    engine::Ref<SweepRewardItem> sweepRewardItem_1, sweepRewardItem_2;
    std::shared_ptr<BoxItemData> boxItemData;
    int rewardCash = 0;
};

}  // namespace Orvale
