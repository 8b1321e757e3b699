#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "engine/ui/widgets.h"
#include "shop/money_button.h"
#include "shop/packs/promotion_pack_slot.h"
#include "terms/trade_feature.h"

namespace Orvale {

class GachaItemCardUI;
class ItemReward;
class PromotionPacksContentItem;

// What a page says of its pack. Each layout in assets/UI/Packs/Formats has those parts that it needs; what is
// filled follows from the things in the pack, so a new layout needs no code.
class PromotionPacksContentFormat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Pack = ConfigPromotionPacksRecord;
    void Init(const Pack& pack, TradeFeature location, PromotionPacksContentItem& page);
    void RenderDetail();  // hides the page when it has nothing for this player
    void SetupRemoveAdsPackForOwnedState();
    void CloseButtonClick();
    void BuyButtonClick();
    void HideTerms();  // it is bought, and neither for a time nor cheaper any more

    const std::vector<engine::Ref<PromotionPackSlot>>& Slots() const { return slots; }
    engine::Ref<MoneyButton> btn_Buy;
    std::function<void()> OnPuchaseComplete;  // for one page, until its next Init

private:
    using Item = ConfigPromotionPacksItemsRecord;
    using Items = std::vector<Item>;
    enum class Foot { Buy, Owned, Restore };

    bool CheckValidFormat(const Items& items) const;
    void SetupMainInfo();
    void SetPrice();
    void SetupInfoWeaponSkinItems(const Items& items);
    void SetupInfoPromoItems(const Items& items);
    void SetupInfoPiggyBankItems(const Items& items);
    void SetupInfoBoxCardItems(const Items& items);
    void SetupInfoCurrencyItems(const Items& items);
    void SetupSign(const Items& items);
    void ShowFoot(Foot foot);
    bool IsFramed() const {
        return Location != TradeFeature::NewBattleResult;
    }  // the result has title and price itself
    void ShowCountDown(engine::DateTime end);
    void OnTimeOut(engine::DateTime end);
    void CountDownRemoveAdsTime();

    void Purchase() const;
    void BuyPackByGold() const;
    void VideoButtonClick();

    engine::Ref<PromotionPacksContentItem> root;
    const Pack* curPackRecord = nullptr;
    TradeFeature Location = TradeFeature::Unknown;
    std::string skinIdToPreview;  // "AK47_2"

    // ---- Of every layout
    engine::Ref<engine::Label> txt_Title, txt_Info, txt_TimeCountDown, txt_SaleOffPercent, txt_fakePrice;
    engine::Ref<engine::SceneObject> imgBG, go_GroupTimeCountDown, go_GroupSaleOff, go_GroupFakePrice,
        go_GroupBuy, go_GroupOwned;
    engine::Ref<engine::Button> btn_BuySecondary, btn_Video;
    std::vector<engine::Ref<ItemReward>> lstItemRewardCurrency;

    // ---- Of some
    std::vector<engine::Ref<PromotionPackSlot>> slots;
    engine::Ref<engine::Image> imgGun_Main, img_ProgressFill, img_BG_Name;
    engine::Ref<engine::Label> txt_ProgressPercent, txt_PiggyDesc, txt_CardName, txt_CardAmount,
        txt_CardName_Rarity, txt_upperBoxCount, txt_premiumBoxCount, txt_ultraBoxCount;
    engine::Ref<GachaItemCardUI> cardUI;
    engine::Ref<engine::SceneObject> go_NoServerTime;
};

}  // namespace Orvale
