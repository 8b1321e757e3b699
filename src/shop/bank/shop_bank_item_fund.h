#pragma once

#include "shop/bank/shop_bank_item.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

struct ConfigGrowthFundRecord;

// A milestone of the fund: the gold that a mission pays.
class ShopBankItemFundContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const ConfigGrowthFundRecord& data);
    void CheckItemStatus();

private:
    void OnClaimReward();

    engine::Ref<engine::SceneObject> go_Btn_Lock, go_Btn_Claimed, go_imgBG_Claimed;
    engine::Ref<engine::Button> go_Btn_Claim;
    engine::Ref<engine::Label> txt_MissionLocked, txt_RewardAmount;
    engine::Ref<engine::Image> img_Reward;
    engine::Ref<NotificationDot> redNoti;
    const ConfigGrowthFundRecord* currentData = nullptr;
};

// The growth fund in the store.
class ShopBankItemFund : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void Init(const ShopBankItemData& data) override;

private:
    void OnEnable() override { nextPaid = -1; }
    void ShowNextPaid();

    engine::Ref<engine::Label> txt_Desc;
    engine::Ref<engine::SceneObject> go_BtnPurchased;
    engine::Ref<engine::ScrollView> row_ScrollRect;
    engine::ListOf<ShopBankItemFundContent> lst_ShopBankItemFundContent;
    int nextPaid = -1;  // the milestone that the list was moved to
};

}  // namespace Orvale
