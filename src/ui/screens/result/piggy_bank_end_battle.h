#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigPiggyBankRecord;

// The piggy bank on the result screen. Each mission of the campaign puts some gold into it: one step. The
// player gets the gold when he buys the bank for real money. A full bank can be bought for a limited time.
class PiggyBankEndBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CheckPiggyBank();  // shows the piggy bank, if there is one, and adds this mission's step
    void OnClickBuyPiggy();

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnFrame() override;
    void AddStep();                                      // adds this mission's gold
    void ShowFull();                                     // writes that the piggy bank is full
    void FlyCoin(engine::SceneObject& coin, int index);  // `index` delays the coin

    ObjectRef go_GroupMain;             // holds all widgets of the piggy bank
    ObjectRef goldPos, trans_GoldDrop;  // where the coins fly to, and how far they drop if the bank is full
    engine::Ref<engine::Image> img_PiggyBank, img_ProgressFill;
    engine::Ref<engine::Label> txt_PiggyBank_Progress, txt_RewardAmount;
    std::vector<ObjectRef> lst_TransGoldIcons;  // the coins
    engine::Colour ColorFullPiggy;
    engine::Ref<engine::Box> flareRange;     // the bar that fills
    engine::Ref<engine::Box> progressFlare;  // the light at the end of its filled part
    int PreGoldNum = 0, CurGoldNum = 0;      // the gold before and after this mission; 0 until AddStep
    const ConfigPiggyBankRecord* cf_PiggyBank = nullptr;  // the player's piggy bank
};

}  // namespace Orvale
