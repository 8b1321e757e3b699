// The countdowns and the buttons on the page of a promotion pack.
#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "engine/core/log.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/passes/pass_system.h"
#include "meta/cards/video/video_view.h"
#include "meta/power/update_power_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/packs/popup_promotion_packs.h"
#include "shop/packs/promotion_packs_content_format.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "shop/payment_controller.h"
#include "shop/promotions/pack_contents.h"
#include "shop/promotions/promotion_system.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/parts/countdown.h"

namespace Orvale {

namespace {

constexpr int kPiggyNoticeText = 102004;  // "The piggy bank is not full enough yet. …"
constexpr int kForGoldText = 102313;      // "Buy this for gold?"

// Runs when the player has got the things in the pack, and shows them. By then the page may already show
// another pack. So `location` and `onComplete` were copied when the player tapped the button.
void AfterPurchase(const engine::Ref<engine::SceneObject>& page, TradeFeature location,
                   const std::function<void()>& onComplete) {
    ShopBankView::TrackSubAction("BUY");  // for analytics
    if (location == TradeFeature::PopupPromotionPacks)
        PopupPromotionPacks::GoOnAfterPurchase(page);  // also removes the page from the popup
    else if (location == TradeFeature::ShopIAP || location == TradeFeature::NewBattleResult)
        MoneyButton::ShowGoodsFrom(page);
    else
        engine::log::Error("Undefine TradeFeature");
    if (onComplete) onComplete();
}

}  // namespace

// ---- Offers that end

void PromotionPacksContentFormat::ShowCountDown(engine::DateTime end) {
    go_GroupTimeCountDown->SetActive(true);
    // UntilDevice: by the device's clock, not by the server's.
    Countdown::On(*txt_TimeCountDown).Start({.left = Countdown::UntilDevice(end), .onEnd = [this, end] {
                                                 OnTimeOut(end);
                                             }});
}

void PromotionPacksContentFormat::OnTimeOut(engine::DateTime end) {
    go_GroupTimeCountDown->SetActive(false);
    // The full piggy bank stays on offer, but its texts now say "Last chance": the player loses the gold when
    // he closes the popup.
    if (curPackRecord->packType == PromotionPackType::PIGGYBANK) return SetupMainInfo();
    // After the offer with the skins of the last season, the shop sells these skins for gold.
    if (PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(curPackRecord->sku))
        PassSystem::instance()->DailyPassData().CheckSkinPackOver();
    engine::log::Info(engine::Format("--> promotion: {0} hide because this pack time out; endTime = {1}",
                                     curPackRecord->sku, end.ToText()));
    root->Object().SetActive(false);
}

void PromotionPacksContentFormat::HideTerms() {
    Countdown::On(*txt_TimeCountDown).Stop();
    go_GroupTimeCountDown->SetActive(false);
    go_GroupSaleOff->SetActive(false);
}

// ---- No-ads packs

// While a no-ads pack is in force, its page shows how long the pack still lasts. All other no-ads packs hide
// their pages, because they would add nothing.
void PromotionPacksContentFormat::SetupRemoveAdsPackForOwnedState() {
    const bool isForever = PromotionSystem::instance()->IsSubscriptionAdsForever();
    // `subscriptionAdsOfferEndTime` is -1 for a player who sees ads.
    const bool seesAds = !isForever && DSystem::instance()->userData->subscriptionAdsOfferEndTime < 1;
    if (seesAds) return;
    const std::string packInForce =
        isForever ? PromotionSystem::CurrentForeverAdsSKU() : PromotionSystem::current_ads_sku.Get();
    if (curPackRecord->sku != packInForce) return root->Object().SetActive(false);
    ShowFoot(Foot::Owned);
    if (!isForever) CountDownRemoveAdsTime();
}

// The first slot shows the time in place of a name.
void PromotionPacksContentFormat::CountDownRemoveAdsTime() {
    const auto timeLeft = [this]() -> std::optional<engine::TimeSpan> {
        const ServerConfigManager& server = *ServerConfigManager::instance();
        go_NoServerTime->SetActive(!server.HaveServerTime);
        if (!server.HaveServerTime) return {};  // the label shows dashes
        return engine::TimeSpan(DSystem::instance()->userData->subscriptionAdsOfferEndTime -
                                server.lServerTime());
    };
    const auto onEnd = [this] {
        PromotionSystem::current_ads_sku.Set("");
        DSystem::instance()->SubscriptionAdsOffer_UnRegister();
        if (Location == TradeFeature::PopupPromotionPacks) return CloseButtonClick();
        GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});  // an open shop fills its page again
    };
    Countdown::On(*slots.at(0)->txtGunName).Start({.left = timeLeft, .onEnd = onEnd});
}

// ---- Buttons

void PromotionPacksContentFormat::CloseButtonClick() {
    // For analytics:
    AppsflyerEventTracking::TrackActionLobbyOffer(curPackRecord->sku, curPackRecord->priceDisplay, "CLOSE");
    root->HidePopUp();
}

void PromotionPacksContentFormat::BuyButtonClick() {
    const Pack& pack = *curPackRecord;
    // For analytics:
    AppsflyerEventTracking::TrackActionLobbyOffer(pack.sku, pack.priceDisplay, "CLICK");
    if (pack.IsForGold()) return BuyPackByGold();
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const ConfigPiggyBankRecord& level = ConfigManager::instance()->configPiggyBankInfo()->OfPlayer();
    if (pack.packType != PromotionPackType::PIGGYBANK || level.CanPurchasePiggyBank(user.piggyBank_CurStep))
        return Purchase();
    // The piggy bank isn't full enough to be sold.
    DMessageBox::Tell(kPiggyNoticeText, /*showCloseBtn=*/true);
}

void PromotionPacksContentFormat::Purchase() const {
    Static_UpdatePowerView::CacheOldPower();  // lets the game show how much power a bought gun has added
    PaymentController::purchaseItemClick(
        curPackRecord->sku, curPackRecord->priceDisplay,
        [page = engine::Ref(root->Object()), where = Location, onComplete = OnPuchaseComplete] {
            AfterPurchase(page, where, onComplete);
        });
}

void PromotionPacksContentFormat::BuyPackByGold() const {
    const auto buy = [pack = curPackRecord, page = engine::Ref(root->Object())] {
        if (PackContents::BuyForGold(*pack)) MoneyButton::ShowGoodsFrom(page);
    };
    DMessageBox::instance()->Ask(DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kForGoldText),
                                 buy);
}

void PromotionPacksContentFormat::VideoButtonClick() {
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(skinIdToPreview);
    const int title = GunSkinManager::GetNameID(gun, skin);
    VideoView::Open(VideoView::MyType::GunSkin, skinIdToPreview, engine::ToUpper(DUtil::GetString(title)));
}

}  // namespace Orvale
