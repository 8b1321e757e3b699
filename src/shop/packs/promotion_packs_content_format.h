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

// Fills the page of a promotion pack with its title, its price and the things in it. Every layout in
// assets/UI/Packs/Formats has this component, and only the widgets that its packs need. The things in the
// pack decide which widgets are filled, so a new layout needs no code.
class PromotionPacksContentFormat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Pack = ConfigPromotionPacksRecord;
    void Init(const Pack& pack, TradeFeature location, PromotionPacksContentItem& page);
    void RenderDetail();  // fills the page, or hides it if the pack offers this player nothing
    // For a no-ads pack. While the player sees no ads, the page shows how long that lasts, or hides.
    void SetupRemoveAdsPackForOwnedState();
    void CloseButtonClick();  // closes the popup; also runs without a click when the time without ads is over
    void BuyButtonClick();    // begins the purchase, for real money or for gold
    void HideTerms();  // hides the countdown and the discount, which mean nothing once the pack is bought

    const std::vector<engine::Ref<PromotionPackSlot>>& Slots() const { return slots; }
    engine::Ref<MoneyButton> btn_Buy;
    std::function<void()> OnPuchaseComplete;  // called after a purchase for money; each Init clears it

private:
    using Item = ConfigPromotionPacksItemsRecord;
    using Items = std::vector<Item>;
    // What the page shows below the things in the pack: the price with its button, a tick and "Owned", or the
    // button that restores earlier purchases.
    enum class Foot { Buy, Owned, Restore };

    bool CheckValidFormat(const Items& items) const;  // whether the pack offers this player anything
    void SetupMainInfo();                             // the title, the description and the discount
    void SetPrice();
    // Each of these shows the things of one kind, if the pack has any. "Promo items" are the time
    // without ads, and things such as faster energy that have no item type of their own.
    void SetupInfoWeaponSkinItems(const Items& items);
    void SetupInfoPromoItems(const Items& items);
    void SetupInfoPiggyBankItems(const Items& items);
    void SetupInfoBoxCardItems(const Items& items);
    void SetupInfoCurrencyItems(const Items& items);
    void SetupMainPicture(const Items& items);  // the large picture of tickets, coins or tokens
    void ShowFoot(Foot foot);
    // The result screen has its own title and price, so there the page shows neither.
    bool HasTitleAndPrice() const { return Location != TradeFeature::NewBattleResult; }
    void ShowCountDown(engine::DateTime end);  // how long the pack is still on offer
    void OnTimeOut(engine::DateTime end);      // called when the countdown ends; `end` is only logged
    void CountDownRemoveAdsTime();             // how long the player still sees no ads

    void Purchase() const;
    void BuyPackByGold() const;
    void VideoButtonClick();  // shows the skin of the pack in a video

    engine::Ref<PromotionPacksContentItem> root;  // the page, which contains this layout
    const Pack* curPackRecord = nullptr;
    TradeFeature Location = TradeFeature::Unknown;  // the screen that shows the page
    std::string skinIdToPreview;  // the skin in the video, such as "AK47_2"; empty if the pack has none

    // ---- Widgets of every layout. The "fake price" is the old price, which is struck out.
    // `btn_Video` shows a skin in a video. `btn_BuySecondary` restores earlier purchases, and only the layout
    // for that has this button. `lstItemRewardCurrency` are the places for gold, cash and the like.
    engine::Ref<engine::Label> txt_Title, txt_Info, txt_TimeCountDown, txt_SaleOffPercent, txt_fakePrice;
    engine::Ref<engine::SceneObject> imgBG, go_GroupTimeCountDown, go_GroupSaleOff, go_GroupFakePrice,
        go_GroupBuy, go_GroupOwned;
    engine::Ref<engine::Button> btn_BuySecondary, btn_Video;
    std::vector<engine::Ref<ItemReward>> lstItemRewardCurrency;

    // ---- Widgets that only some layouts have. `imgGun_Main` is the gun to which the skins of a pack belong.
    // `img_ProgressFill` and `txt_ProgressPercent` show how full the piggy bank is. "Upper", "premium" and
    // "ultra" are kinds of card boxes. `img_BG_Name` is the background of a card's name.
    std::vector<engine::Ref<PromotionPackSlot>> slots;
    engine::Ref<engine::Image> imgGun_Main, img_ProgressFill, img_BG_Name;
    engine::Ref<engine::Label> txt_ProgressPercent, txt_PiggyDesc, txt_CardName, txt_CardAmount,
        txt_CardName_Rarity, txt_upperBoxCount, txt_premiumBoxCount, txt_ultraBoxCount;
    engine::Ref<GachaItemCardUI> cardUI;
    engine::Ref<engine::SceneObject> go_NoServerTime;  // shown while the server's time isn't known
};

}  // namespace Orvale
