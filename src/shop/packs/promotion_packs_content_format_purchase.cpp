// How long a page's offer still stands, and what the player does with it.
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

constexpr int kPiggyNoticeText = 102004, kForGoldText = 102313;

// The purchase is complete, and the goods are his. By now the page may show another pack.
void AfterPurchase(const engine::Ref<engine::SceneObject>& page, TradeFeature location,
                   const std::function<void()>& then) {
    ShopBankView::TrackSubAction("BUY");
    if (location == TradeFeature::PopupPromotionPacks)
        PopupPromotionPacks::GoOnAfterPurchase(page);
    else if (location == TradeFeature::ShopIAP || location == TradeFeature::NewBattleResult)
        MoneyButton::ShowGoodsFrom(page);
    else
        engine::log::Error("Undefine TradeFeature");
    if (then) then();
}

}  // namespace

// ---- Time

void PromotionPacksContentFormat::ShowCountDown(engine::DateTime end) {
    go_GroupTimeCountDown->SetActive(true);
    Countdown::On(*txt_TimeCountDown).Start({.left = Countdown::UntilDevice(end), .onEnd = [this, end] {
                                                 OnTimeOut(end);
                                             }});
}

void PromotionPacksContentFormat::OnTimeOut(engine::DateTime end) {
    go_GroupTimeCountDown->SetActive(false);
    if (curPackRecord->packType == PromotionPackType::PIGGYBANK) return SetupMainInfo();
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

// ---- Without ads

// The pack that holds shows how long; the others are of no use meanwhile.
void PromotionPacksContentFormat::SetupRemoveAdsPackForOwnedState() {
    const bool isForever = PromotionSystem::instance()->IsSubscriptionAdsForever();
    if (!isForever && DSystem::instance()->userData->subscriptionAdsOfferEndTime < 1) return;
    const std::string held =
        isForever ? PromotionSystem::CurrentForeverAdsSKU() : PromotionSystem::current_ads_sku.Get();
    if (curPackRecord->sku != held) return root->Object().SetActive(false);
    ShowFoot(Foot::Owned);
    if (!isForever) CountDownRemoveAdsTime();
}

void PromotionPacksContentFormat::CountDownRemoveAdsTime() {
    const auto left = [this]() -> std::optional<engine::TimeSpan> {
        const ServerConfigManager& server = *ServerConfigManager::instance();
        go_NoServerTime->SetActive(!server.HaveServerTime);
        if (!server.HaveServerTime) return {};
        return engine::TimeSpan(DSystem::instance()->userData->subscriptionAdsOfferEndTime -
                                server.lServerTime());
    };
    const auto end = [this] {
        PromotionSystem::current_ads_sku.Set("");
        DSystem::instance()->SubscriptionAdsOffer_UnRegister();
        if (Location == TradeFeature::PopupPromotionPacks) return CloseButtonClick();
        GameDirector::Events().HandleEvent(ShopBankActionUIEvent{});
    };
    Countdown::On(*slots.at(0)->txtGunName).Start({.left = left, .onEnd = end});
}

// ---- Buttons

void PromotionPacksContentFormat::CloseButtonClick() {
    AppsflyerEventTracking::TrackActionLobbyOffer(curPackRecord->sku, curPackRecord->priceDisplay, "CLOSE");
    root->HidePopUp();
}

void PromotionPacksContentFormat::BuyButtonClick() {
    const Pack& pack = *curPackRecord;
    AppsflyerEventTracking::TrackActionLobbyOffer(pack.sku, pack.priceDisplay, "CLICK");
    if (pack.IsForGold() && pack.sku.starts_with("gold")) return BuyPackByGold();
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const auto* level =
        ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(user.piggyBank_PigLevel);
    if (pack.packType != PromotionPackType::PIGGYBANK || level->CanPurchasePiggyBank(user.piggyBank_CurStep))
        return Purchase();
    DMessageBox::Tell(kPiggyNoticeText, true);
}

void PromotionPacksContentFormat::Purchase() const {
    Static_UpdatePowerView::CacheOldPower();
    PaymentController::purchaseItemClick(curPackRecord->sku, curPackRecord->priceDisplay,
                                         [page = engine::Ref(root->Object()), where = Location,
                                          then = OnPuchaseComplete] { AfterPurchase(page, where, then); });
}

void PromotionPacksContentFormat::BuyPackByGold() const {
    const auto buy = [pack = curPackRecord, page = engine::Ref(root->Object())] {
        if (PackContents::BuyForGold(*pack)) MoneyButton::ShowGoodsFrom(page);
    };
    DMessageBox::instance()->Ask(DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kForGoldText),
                                 buy);
}

void PromotionPacksContentFormat::VideoButtonClick() {
    const auto name = engine::Split(skinIdToPreview, "_");
    const int title = GunSkinManager::GetNameID(name.at(0), engine::ParseInt(name.at(1)).value());
    VideoView::Open(VideoView::MyType::GunSkin, skinIdToPreview, engine::ToUpper(DUtil::GetString(title)));
}

}  // namespace Orvale
