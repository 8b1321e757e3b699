#include "meta/skins/skin_sources.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/tower/tower_mode_flow.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {

using SkinSources::Way;

constexpr int kKillsHint = 101749, kPlayTimeHint = 101753;
constexpr int kToTowerText = 101752, kToTowerPassText = 102204, kToQuestPassText = 102264,
              kToSkinPackText = 8530, kToEventText = 102499, kToExclusiveDealText = 102500,
              kToSubscriptionText = 105016;
constexpr int kWaitForDownloadText = 102455;
constexpr auto kExclusiveDeal = PRODUCT("promo.exclusivedeal");

std::string NameOfSale(const SkinForSaleRecord& sale) {
    return GunSkinManager::LookName(sale.picName, sale.skinIndex);
}

// How the player gets the skin now. Skins of the quest pass ("daily pass") come from the pass. After their
// season a pack offers them for a while, and after that the shop sells them for gold (PastPremiumPassSkin).
PriceType EffectiveType(const SkinForSaleRecord& sale) {
    if (!PassSystem::IsCustomDailyPassSkin(NameOfSale(sale)) || EventShortTimeController::IsInSpecialSpace())
        return PriceType{sale.pricetype};
    return IsOneOf(NameOfSale(sale), PassSystem::instance()->DailyPassData().PastPremiumPassSkin)
               ? PriceType::PriceTypePay
               : PriceType::RewardQuestPass;
}

// Tells the player that the content of the screen is still being downloaded.
void AskToWait() { DMessageBox::Tell(kWaitForDownloadText); }

// `open` opens the screen of the tower, or that of the tower pass.
Way IntoTower(int text, void (GuiManager::*open)()) {
    return {text, ControlMapView::instance() && ControlMapView::instance()->unlockTower, [open] {
                for (const std::string& bundle : TowerModeFlow::GetMainBundleToDownload())
                    if (!DownloadManager::Instance()->IsBundleCached(bundle)) return AskToWait();
                (*GuiManager::instance().*open)();
            }};
}

// Leads to the event that is running. `isOpen` says whether the player can get the skin there.
Way IntoEvent(bool isOpen) {
    return {kToEventText, isOpen, [] {
                if (EventLiveOpsController::IsWaitingForBundle()) return AskToWait();
                GuiManager::instance()->ShowEventLiveOps();
            }};
}

// Opens the bank, where things are sold for real money. It opens at the tab, or at the product `sku`.
Way IntoStore(int text, bool isOpen, ShopBankCategoryType tab, const std::string& sku = {}) {
    return {text, isOpen, [=] {
                if (tab != ShopBankCategoryType::NONE) DSystem::instance()->select_ShopBankType = tab;
                if (!sku.empty()) DSystem::shopbank_ItemSKU() = sku;
                GuiManager::instance()->ShowShopBank();
            }};
}

// Leads to the quest pass, or to the pack if that offers the skin after its season.
Way IntoQuestPass(const SkinForSaleRecord& sale) {
    const bool isOpen =
        DSystem::instance()->userData->HighestMissionWonId() >=
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("Quest");
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    const std::string sku = PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU();
    const PromoPacksData* pack = PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(sku);
    const bool isPackOnOffer = pack && !pass.boughtLastSeasonEndSeasonSkinPack &&
                               ServerConfigManager::instance()->Now() <= pack->date_EndPromo;
    if (isPackOnOffer && IsOneOf(NameOfSale(sale), pass.LastSeasonNotOwnedPremiumPassSkin))
        return IntoStore(kToSkinPackText, isOpen, ShopBankCategoryType::OFFER, sku);
    return {kToQuestPassText, isOpen, [] { GuiManager::instance()->ShowQuest(); }};
}

// For a prize of the Lucky Wheel, which is an event.
Way IntoLuckyWheel(const SkinForSaleRecord& sale) {
    using State = EventLiveOpsController::LuckyWheelRewardState;
    const State state = EventLiveOpsController::GetLuckyWheelRewardState(NameOfSale(sale));
    if (state == State::Exclusive)  // sold on its own, outside of the events
        return IntoStore(kToExclusiveDealText, /*isOpen=*/true, ShopBankCategoryType::NONE, kExclusiveDeal);
    return IntoEvent(state == State::InCurrentEvent);
}

// The way to the skin when the player is in the normal game.
std::optional<Way> WayFromHome(const SkinForSaleRecord& sale) {
    switch (EffectiveType(sale)) {
        case PriceType::UnlockAtTower:
            if (GunDeals::MissingFor(sale) <= 0) return {};  // earned: the player claims the skin in the shop
            return IntoTower(kToTowerText, &GuiManager::ShowTowerInfoView);
        case PriceType::RewardTowerPass:
            return IntoTower(kToTowerPassText, &GuiManager::ShowTowerPassView);
        case PriceType::RewardQuestPass:
            return IntoQuestPass(sale);
        case PriceType::ELO_LuckyWheel:
            return IntoLuckyWheel(sale);
        case PriceType::ELO_WheelOfFortune:
            return IntoEvent(EventLiveOpsController::GetActivatedConfigEventLiveOpsRecord(
                EventID::EVENT_WHEEL_OF_FORTUNE));
        case PriceType::ELO_ExchangeSpinCrystal:
            return IntoEvent(
                EventLiveOpsController::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_EXCHANGE_SPIN));
        case PriceType::VIPSubscription:
            // A subscriber gets the skin with his daily reward, so he needs no way to the subscription.
            if (VIPSubscriptionController::IsActive()) return {};
            return IntoStore(kToSubscriptionText, /*isOpen=*/true, ShopBankCategoryType::VIP);
        default:
            return {};
    }
}

}  // namespace

// All these screens belong to the normal game. In the short-time event (the Outbreak) the player would pay
// with the gold of the normal game for a skin that he loses when the event ends. So the button is closed
// there.
std::optional<Way> SkinSources::WayTo(const SkinForSaleRecord& sale) {
    auto way = WayFromHome(sale);
    if (way && EventShortTimeController::IsInSpecialSpace()) way->isOpen = false;
    return way;
}

std::string SkinSources::HintFor(const SkinForSaleRecord& sale) {
    const std::int64_t missing = GunDeals::MissingFor(sale);
    if (missing <= 0) return {};
    switch (EffectiveType(sale)) {
        case PriceType::UnlockAtTower:
            return DUtil::ParseString(SharedText::kClearTowerFloor, sale.price);
        case PriceType::ZombieKill:
            return DUtil::ParseString(kKillsHint, engine::ToText(missing, "N0"));
        case PriceType::TimePlayed:
            return DUtil::ParseString(kPlayTimeHint, DUtil::GetFormatClockFromSeconds(missing));
        default:
            return {};
    }
}

}  // namespace Orvale
