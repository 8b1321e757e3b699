#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/iap_manager.h"
#include "terms/price_type.h"
#include "terms/trade_feature.h"

namespace Orvale {

namespace {

// An event about cash or gold. The short-time event has money of its own, so there the event's name ends in
// "_event".
TrackedEvent WalletEventOf(std::string_view name, VirtualCurrency currency) {
    return TrackedEvent(name, EventShortTimeController::IsInSpecialSpace() ? "_event" : "")
        .With("af_currency", currency);
}

// An event about a purchase with real money. Some of these events call the price "af_content_price", and some
// "af_price".
TrackedEvent ProductEventOf(std::string_view name, std::string_view product, std::string_view price,
                            std::string_view currency) {
    return TrackedEvent(name)
        .With("af_content_type", "wallets")
        .With("af_content_id", product)
        .With("af_content_price", price)
        .With("af_price", price)
        .With("af_currency", currency);
}

}  // namespace

// ---- The wallets

void AppsflyerEventTracking::TrackEventEarnVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                                           TradeFeature reason, std::string_view itemId) {
    WalletEventOf("af_earn_virtual_currency", currency)
        .With("af_earn_amount", amount)
        .With("af_location_group_id", reason)
        .With("af_location_info", itemId)
        .Send();
}

void AppsflyerEventTracking::TrackEventSpendVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                                            TradeFeature reason, std::string_view itemId,
                                                            int contentIdLevel) {
    WalletEventOf("af_spend_virtual_currency", currency)
        .With("af_spend_amount", amount)
        .With("af_content_group_id", reason)
        .With("af_content_id", itemId)
        .With("af_content_id_level", contentIdLevel)
        .Send();
}

// ---- Real money

void AppsflyerEventTracking::TrackEventPurchaseBankSucceed_QZ2(std::string_view product,
                                                               std::string_view price,
                                                               std::string_view currency) {
    ProductEventOf("af_purchase_bank_succeed", product, price, currency).Send();
}

void AppsflyerEventTracking::TrackEventPurchaseBankFail_QZ2(std::string_view product, std::string_view price,
                                                            std::string_view currency,
                                                            std::string_view reason) {
    ProductEventOf("af_purchase_bank_fail", product, price, currency).With("af_fail_reason", reason).Send();
}

void AppsflyerEventTracking::TrackEventFirstPurchase(std::string_view price, std::string_view currency,
                                                     std::string_view product, bool hasSucceeded,
                                                     std::string_view reason) {
    ProductEventOf("af_purchase_first_time", product, price, currency)
        .With("af_success", hasSucceeded ? "success" : "fail")
        .With("af_description", reason)
        .Send();
}

void AppsflyerEventTracking::TrackEventPurchaseFail(std::string_view price, std::string_view currency,
                                                    std::string_view product, std::string_view reason) {
    ProductEventOf("af_purchase_fail", product, price, currency).With("af_description", reason).Send();
}

// ---- Shops

// `PriceCanNotBuy` means that the player can't pay with cash or gold, but with real money.
void AppsflyerEventTracking::TrackEventBuyGun(std::string_view gun, float price, PriceType type,
                                              std::string_view source, std::string_view pack, bool isOnSale) {
    constexpr float kCentsPerDollar = 100;
    const bool isForRealMoney = type == PriceType::PriceCanNotBuy;
    // The sale of a gun for gold is reported as a gun trial. At the moment no caller sets `isOnSale`.
    const bool isGunTrial = isOnSale && type == PriceType::PriceTypePay;
    TrackedEvent("qz_buy_gun")
        .With("qz_gun_name", gun)
        .With("qz_price", isForRealMoney ? price / kCentsPerDollar : price)
        .With("qz_price_type", isForRealMoney                     ? "$"
                               : type == PriceType::PriceTypeGame ? "Cash"
                                                                  : "Gold")
        .With("qz_gun_source", isGunTrial ? "GunTrial" : source)
        .With("qz_pack_id", pack)
        .Send();
}

void AppsflyerEventTracking::TrackEventPressBuyGoldWhenShopGun(std::string_view gun) {
    TrackedEvent("af_press_buy_gold").With("af_gunName", gun).Send();
}

void AppsflyerEventTracking::TrackEventShopOpen() { TrackedEvent("af_shop_open").Send(); }
void AppsflyerEventTracking::TrackEventTimeInShop(float seconds) {
    TrackedEvent("af_time_in_shop").With("af_time", seconds).Send();
}

void AppsflyerEventTracking::TrackActionLobbyOffer(std::string_view sku, float price,
                                                   std::string_view action) {
    DSystem& game = *DSystem::instance();
    // Here "af_session_count" is how often the game has been started. Other events count sessions, and also
    // calculate the highest mission in another way.
    TrackedEvent("af_lobby_offer_pack")
        .With("af_max_mission_id", game.userData->battleCompleted.Max() + 1)
        .With("af_session_count", game.playingSession)
        .With("af_offer_pack_action", action)
        .With("af_offer_pack_sku", sku)
        .With("af_offer_pack_price",
              IAPManager::GetLocalizedPricingSymbolAfter(sku, price, /*isRealPrice=*/true))
        .Send();
}

// ---- Ads

// Ignores the revenue. The parameter is there because AdController calls this function and the next one in
// the same way.
void AppsflyerEventTracking::TrackEventAdsStart(std::string_view placement, std::string_view network,
                                                std::string_view unit, double) {
    TrackedEvent("af_ad_start")
        .With("af_ad_placement", placement)
        .With("af_ad_network", network)
        .With("af_ad_unit", engine::ToLower(unit))
        .Send();
}

void AppsflyerEventTracking::TrackEventAdsComplete(std::string_view placement, std::string_view network,
                                                   std::string_view unit, double revenue) {
    TrackedEvent("af_ad_complete")
        .With("af_ad_placement", placement)
        .With("af_ad_revenue", revenue)
        .With("af_ad_network", network)
        .With("af_ad_unit", engine::ToLower(unit))
        .Send();
}

void AppsflyerEventTracking::TrackEventWatchVideoAds(std::string_view location) {
    TrackedEvent("af_watch_videos")
        .With("af_location_show_ads", location)
        .With("af_channel_ads", "unknown")
        .Send();
}

}  // namespace Orvale
