#pragma once

#include "shop/bank/shop_bank_item.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigGrowthFundRecord;

// A cell for one milestone of the growth fund. It shows the mission that the player has to reach, and the
// gold that he can then claim.
class ShopBankItemFundContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigGrowthFundRecord& data);
    void CheckItemStatus();  // shows whether the gold is locked, can be claimed, or was claimed

private:
    void OnClaimReward();

    engine::Ref<engine::SceneObject> go_Btn_Lock, go_Btn_Claimed, go_imgBG_Claimed;
    engine::Ref<engine::Button> go_Btn_Claim;
    engine::Ref<engine::Label> txt_MissionLocked, txt_RewardAmount;
    engine::Ref<engine::Image> img_Reward;
    engine::Ref<NotificationDot> redNoti;
    const ConfigGrowthFundRecord* currentData = nullptr;
};

// The block of the shop that sells the growth fund. Below its price is a row with all milestones.
class ShopBankItemFund : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void Init(const ShopBankItemData& data) override;

private:
    void OnEnable() override { scrolledTo = -1; }  // the next Init moves the row anew
    void ShowNextUnclaimed();

    engine::Ref<engine::Label> txt_Desc;
    engine::Ref<engine::SceneObject> go_BtnPurchased;  // replaces the price when the fund is bought
    engine::Ref<engine::ScrollView> row_ScrollRect;
    engine::ListOf<ShopBankItemFundContent> lst_ShopBankItemFundContent;
    // The milestone to which the row was scrolled last, from 0. -1: none since the shop opened.
    int scrolledTo = -1;
};

}  // namespace Orvale
