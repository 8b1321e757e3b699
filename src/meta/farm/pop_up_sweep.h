#pragma once

#include "engine/ui/widgets.h"
#include "meta/boxes/owed_prizes.h"
#include "ui/view.h"

namespace Orvale {

class SweepRewardItem;

// A sweep pays the reward of a hijack or a raid without the battle. This popup shows the reward. When it
// opens, the player already has the cash. A raid can also give a box, which the popup's button opens. With a
// box, this button is the only way to close the popup.
class PopUpSweep : public View {
    DESCRIBED(View)
public:
    // `titleText` is the number of a text. Without `box`, the popup only shows the cash.
    static void Open(int titleText, int cash, const Prize& box = {});
    void PreRender() override;
    std::string GetBackWarning() const override;  // with a box, the back key has no effect

private:
    bool HasBox() const { return owedBox.kind != Prize::Kind::Nothing; }
    void OnClaimRewardClick();

    engine::Ref<engine::Label> txtTittle;
    engine::Ref<SweepRewardItem> sweepRewardItem_1, sweepRewardItem_2;  // the cash and the box
    Prize owedBox;  // the box that the player still has to open; of kind Nothing if there is none
    int rewardCash = 0;
};

}  // namespace Orvale
