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

// The receipt's description of this product, as JSON. Empty if the receipt doesn't mention the product.
std::string DetailsOf(const std::string& product, const Value& payload) {
    const Value* descriptions = payload.Find("skuDetails");
    if (!descriptions || !descriptions->IsList()) return {};
    for (const Value& description : descriptions->AsList())
        if (description.IsText() && !description.AsText().empty() &&
            MemberText(Value::ParseJson(description.AsText()), "productId") == product)
            return description.AsText();
    return {};
}

// A receipt is JSON that contains further JSON as text:
//     receipt > "Payload" > "json":        the purchase, with its order id and its token
//                         > "skuDetails":  a list with a description of each product
void SendPurchase(const std::string& product, const std::string& receipt) {
    const Value payload = Value::ParseJson(MemberText(Value::ParseJson(receipt), "Payload"));
    const std::string purchaseJson = MemberText(payload, "json");
    const std::string productJson = DetailsOf(product, payload);
    if (purchaseJson.empty() || productJson.empty())
        return engine::log::Error("--> tiktok: track purchase invalid receipt | productId = " + product);
    const Value purchase = Value::ParseJson(purchaseJson);
    const Value description = Value::ParseJson(productJson);
    const std::string order = MemberText(purchase, "orderId");
    if (order.empty())
        return engine::log::Error("--> tiktok: track purchase missing orderId | productId = " + product);
    const bool isSubscription = MemberText(description, "type") == "subs";
    Analytics::Current().Log({"purchase",
                              {{"purchase", purchaseJson},
                               {"product", productJson},
                               {"orderId", order},
                               {"isSubs", engine::ToText(isSubscription)}},
                              EventReceiver::ShortVideo,
                              {order, MemberText(purchase, "purchaseToken")}});
    const Value* const price = description.Find("price_amount_micros");
    engine::log::Info(
        Format("--> tiktok: track purchase | productId = {0} | orderId = {1} | priceMicros = {2} | "
               "currency = {3} | isSubs = {4}",
               product, engine::EndOfId(order), price ? price->ToJson() : "",
               MemberText(description, "price_currency_code"), isSubscription));
}

}  // namespace

bool TikTokEventManager::IsInitialized() { return *isInitialised; }

void TikTokEventManager::Init() {
    if (*isInitCalled) return;
    const ServerSettings& settings = NetworkInfos::Servers();
    if (settings.ANDROID_APP_SECRET.empty() || settings.ANDROID_TIKTOK_APP_ID.empty())
        return engine::log::Warning("--> tiktok: missing app secret or tiktok app id, skip init");
    isInitCalled = true;
    engine::log::Info("--> tiktok: start init | ttAppId = " + settings.ANDROID_TIKTOK_APP_ID);
    Analytics::Current().Start(EventReceiver::ShortVideo,
                               {{"ttAppId", settings.ANDROID_TIKTOK_APP_ID},
                                {"secret", settings.ANDROID_APP_SECRET},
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

// Receipts that are no JSON come from the test store, where nobody pays. They are not reported.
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
