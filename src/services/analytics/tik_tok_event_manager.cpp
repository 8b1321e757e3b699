#include "services/analytics/tik_tok_event_manager.h"

#include "core/build_info.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/value.h"
#include "engine/services/analytics.h"
#include "engine/text/format.h"
#include "engine/text/ids.h"
#include "net/network_infos.h"

namespace Orvale {

using engine::Analytics, engine::EventReceiver, engine::Format, engine::Value;

namespace {

engine::PerRun<bool> isInitCalled, isInitialised;

std::string MemberText(const Value& object, std::string_view name) {
    const Value* member = object.Find(name);
    return member && member->IsText() ? member->AsText() : "";
}

// Empty when the receipt tells nothing of this product.
std::string DetailsOf(const std::string& product, const Value& payload) {
    const Value* all = payload.Find("skuDetails");
    if (!all || !all->IsList()) return {};
    for (const Value& each : all->AsList())
        if (each.IsText() && !each.AsText().empty() &&
            MemberText(Value::ParseJson(each.AsText()), "productId") == product)
            return each.AsText();
    return {};
}

void SendPurchase(const std::string& product, const std::string& receipt) {
    const Value payload = Value::ParseJson(MemberText(Value::ParseJson(receipt), "Payload"));
    const std::string data = MemberText(payload, "json"), details = DetailsOf(product, payload);
    if (data.empty() || details.empty())
        return engine::log::Error("--> tiktok: track purchase invalid receipt | productId = " + product);
    const Value purchase = Value::ParseJson(data), sold = Value::ParseJson(details);
    const std::string order = MemberText(purchase, "orderId");
    if (order.empty())
        return engine::log::Error("--> tiktok: track purchase missing orderId | productId = " + product);
    const bool isSubscription = MemberText(sold, "type") == "subs";
    Analytics::Current().Log({"purchase",
                              {{"purchase", data},
                               {"product", details},
                               {"orderId", order},
                               {"isSubs", engine::ToText(isSubscription)}},
                              EventReceiver::ShortVideo,
                              {order, MemberText(purchase, "purchaseToken")}});
    const Value* const price = sold.Find("price_amount_micros");
    engine::log::Info(
        Format("--> tiktok: track purchase | productId = {0} | orderId = {1} | priceMicros = {2} | "
               "currency = {3} | isSubs = {4}",
               product, engine::EndOfId(order), price ? price->ToJson() : "",
               MemberText(sold, "price_currency_code"), isSubscription));
}

}  // namespace

bool TikTokEventManager::IsInitialized() { return *isInitialised; }

void TikTokEventManager::Init() {
    if (*isInitCalled) return;
    const ServerSettings& ours = NetworkInfos::Servers();
    if (ours.ANDROID_APP_SECRET.empty() || ours.ANDROID_TIKTOK_APP_ID.empty())
        return engine::log::Warning("--> tiktok: missing app secret or tiktok app id, skip init");
    isInitCalled = true;
    engine::log::Info("--> tiktok: start init | ttAppId = " + ours.ANDROID_TIKTOK_APP_ID);
    Analytics::Current().Start(EventReceiver::ShortVideo,
                               {{"ttAppId", ours.ANDROID_TIKTOK_APP_ID},
                                {"secret", ours.ANDROID_APP_SECRET},
                                {"tracksPurchasesItself", "False"},
                                {"debug", engine::ToText(BuildInfo::BuildFlavor != "live")}},
                               [](const std::string& failure) {
                                   isInitialised = failure.empty();
                                   if (*isInitialised) return engine::log::Info("--> tiktok: init success");
                                   engine::log::Error("--> tiktok: init fail | message = " + failure);
                               });
}

void TikTokEventManager::TrackAdRevenue(const std::string& network, double revenue,
                                        const std::string& format) {
    if (!*isInitialised)
        return engine::log::Warning("--> tiktok: sdk not initialized, skip track ad revenue");
    Analytics::Current().Log({"ad_revenue",
                              {{"adNetwork", network},
                               {"adPlatform", "applovin_max"},
                               {"revenue", engine::ToText(revenue)},
                               {"currency", "USD"},
                               {"adUnit", format}},
                              EventReceiver::ShortVideo});
    engine::log::Info(Format("--> tiktok: track ad revenue {0} {1} {2}", network, revenue, format));
}

// The test store's receipts are no JSON, and nobody outside could check them.
void TikTokEventManager::TrackPurchase(const std::string& product, const std::string& receipt) {
    if (product.empty() || !receipt.starts_with('{')) return;
    if (!*isInitialised)
        return engine::log::Warning("--> tiktok: sdk not initialized, skip track purchase " + product);
    try {
        SendPurchase(product, receipt);
    } catch (const engine::Error& error) {
        engine::log::Error(
            Format("--> tiktok: track purchase exception | productId = {0} | {1}", product, error.what()));
    }
}

}  // namespace Orvale
