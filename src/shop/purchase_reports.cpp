#include "shop/purchase_reports.h"

#include "engine/core/timer.h"
#include "game/save/stored_value.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/facebook_event_manager.h"
#include "services/analytics/firebase_analytics.h"
#include "services/analytics/tik_tok_event_manager.h"
#include "shop/iap_manager.h"

namespace Orvale {

using engine::Timer;
using Events = AppsflyerEventTracking;

namespace {
constexpr StoredInt kFirstIsReported{{"alreadyFirstSignalPurchase", Space::Normal}};  // 1: reported
}  // namespace

// The reports go out one after the other, within 3.5 seconds. If all networks worked in the same frame, the
// game could stutter.
void PurchaseReports::Granted(const engine::StoreOrder& order) {
    const std::string sku = order.product;
    const std::string price = IAPManager::GetLocalizedRealPrice(sku),
                      currency = IAPManager::GetCurrencyCode(sku);
    TikTokEventManager::TrackPurchase(sku, order.receipt);
    Timer::After(0.5f, [=] { Events::TrackEventPurchaseBankSucceed_QZ2(sku, price, currency); });
    Timer::After(1.5f, [=] { First(sku, ""); });
    Timer::After(2.5f, [] { FirebaseAnalytics::SetPropertiesPurchase(); });  // what the player has spent
    Timer::After(3.5f, [=] {
        FacebookEventManager::instance()->LogPurchase(price, currency, sku, /*isAdRevenue=*/false);
    });
}

// TrackEventPurchaseFail reports every purchase that fails. TrackEventPurchaseBankFail_QZ2 reports only those
// that the store has refused.
void PurchaseReports::Refused(const std::string& sku, const std::string& reason) {
    const std::string price = IAPManager::GetLocalizedRealPrice(sku),
                      currency = IAPManager::GetCurrencyCode(sku);
    Events::TrackEventPurchaseBankFail_QZ2(sku, price, currency, reason);
    First(sku, reason);
    Timer::After(1.5f, [=] { Events::TrackEventPurchaseFail(price, currency, sku, reason); });
}

void PurchaseReports::NotAsked(const std::string& sku, const std::string& reason, const std::string& detail) {
    First(sku, reason);
    Events::TrackEventPurchaseFail(/*price=*/"0", /*currency=*/"usd", sku, detail);
}

void PurchaseReports::First(const std::string& sku, const std::string& reasonOfFailure) {
    if (kFirstIsReported.Get()) return;
    Events::TrackEventFirstPurchase(IAPManager::GetLocalizedRealPrice(sku), IAPManager::GetCurrencyCode(sku),
                                    sku, reasonOfFailure.empty(), reasonOfFailure);
    kFirstIsReported.Set(1);
}

}  // namespace Orvale
