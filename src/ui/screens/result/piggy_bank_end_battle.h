#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigPiggyBankRecord;

// Fills the piggy bank by a step after each main mission, and offers it for sale.
class PiggyBankEndBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CheckPiggyBank();
    void OnClickBuyPiggy();

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnFrame() override;
    void AddStep();
    void ShowFull();
    void FlyCoin(engine::SceneObject& coin, int index);

    ObjectRef go_GroupMain, goldPos, trans_GoldDrop;
    engine::Ref<engine::Image> img_PiggyBank, img_ProgressFill;
    engine::Ref<engine::Label> txt_PiggyBank_Progress, txt_RewardAmount;
    std::vector<ObjectRef> lst_TransGoldIcons;
    engine::Colour ColorFullPiggy;
    engine::Ref<engine::Box> flareRange, progressFlare;
    int PreGoldNum = 0, CurGoldNum = 0;
    const ConfigPiggyBankRecord* cf_PiggyBank = nullptr;
};

}  // namespace Orvale
