#pragma once

#include "engine/ui/widgets.h"
#include "meta/boxes/owed_prizes.h"
#include "ui/view.h"

namespace Orvale {

class SweepRewardItem;

// Shows what a sweep has paid. The player has the cash already, however the popup closes; a box is
// opened by its button, so it does not close in another way until then.
class PopUpSweep : public View {
    DESCRIBED(View)
public:
    static void Open(int titleText, int cash, const Prize& box = {});
    void PreRender() override;
    std::string GetBackWarning() const override;

private:
    bool HasBox() const { return owedBox.kind != Prize::Kind::Nothing; }
    void OnClaimRewardClick();

    engine::Ref<engine::Label> txtTittle;
    engine::Ref<SweepRewardItem> sweepRewardItem_1, sweepRewardItem_2;
    Prize owedBox;  // or nothing
    int rewardCash = 0;
};

}  // namespace Orvale
