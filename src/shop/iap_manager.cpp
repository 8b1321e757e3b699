#include "shop/iap_manager.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_sku.h"
#include "core/product_name.h"
#include "core/util/product_ids.h"
#include "engine/core/log.h"
#include "engine/math/numbers.h"
#include "engine/text/currency.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "services/analytics/firebase_crashlytics.h"
#include "shop/one_time_offer_controller.h"
#include "shop/payment_controller.h"
#include "shop/purchase_reports.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"

namespace Orvale {

using engine::Store;
using engine::StoreProduct;

namespace {

enum class StoreLink { None, Connecting, Ready };
engine::PerRun<StoreLink> storeLink;

// ---- What is for sale

const ConfigShopBankItemRecord* ItemIn(std::initializer_list<const ConfigShopBankItem*> sections,
                                       const ConfigSKURecord& product) {
    for (const ConfigShopBankItem* section : sections)
        if (const auto* item = section->GetConfigByPurchaseId(product.id)) return item;
    return nullptr;
}

// Of what stands in no table of packs, or only in an event's.
constexpr std::pair<std::string_view, int> kOtherNames[] = {{PRODUCT("promo.hijack.membership"), 28032},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack1"), 28225},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack2"), 28226},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack3"), 28227},
                                                            {PRODUCT("elo.stepup.pack1"), 102521},
                                                            {PRODUCT("elo.stepup.pack2"), 102521},
                                                            {PRODUCT("refillenergy.est"), 28308},
                                                            {PRODUCT("est.token.booster"), 28309}};

// What the test store's sheet calls it; a real store has names of its own.
std::string NameOf(const ConfigSKURecord& product) {
    constexpr int kFlashSaleName = 28033;
    ConfigManager& tables = *ConfigManager::instance();
    const auto* const other =
        std::ranges::find(kOtherNames, product.sku, &std::pair<std::string_view, int>::first);
    if (other != std::end(kOtherNames)) return DUtil::GetString(other->second);
    if (OneTimeOfferController::OfferOf(product.sku)) return DUtil::GetString(kFlashSaleName);
    const auto* pack = tables.configPromotionPacks()->GetConfigBySku(product.sku);
    const auto* item = ItemIn({tables.configShopBankGoldItem(), tables.configShopBankCashItem(),
                               tables.configGrowthFundPackItem(), tables.configShopBankVIPSubscriptionItem()},
                              product);
    const auto title = engine::ParseInt(pack ? pack->title : item ? item->title : "");
    return title ? DUtil::GetString(*title) : product.sku;
}

StoreProduct ForStore(const ConfigSKURecord& product) {
    const float price = IAPManager::GetSKUPrice(product.sku);
    return {.id = product.sku,
            .name = [product] { return NameOf(product); },
            .kind = static_cast<StoreProduct::Kind>(product.ProductType),
            .price = price > 0 ? std::round(price * 100.0) / 100 : product.DefaultPrice / 100.0};
}

std::vector<StoreProduct> AllProducts() {
    std::vector<StoreProduct> all;
    for (const ConfigSKURecord* product : *ConfigManager::instance()->configSKU())
        all.push_back(ForStore(*product));
    return all;
}

const StoreProduct* SoldNow(std::string_view sku) {
    if (!IAPManager::IsInitialized()) return nullptr;
    const StoreProduct* product = Store::Current().Find(sku);
    return product ? product : Store::Current().Find(DUtil::TrimAppleStorePurchaseId(sku));
}

// ---- The start

void TakeOrders(const std::vector<engine::StoreOrder>& orders) {
    storeLink = StoreLink::Ready;
    VIPSubscriptionController::SyncWithOrders(orders);
    for (const engine::StoreOrder& order : orders) StoreOrders::Take(order);
}

engine::Routine<> ConnectStore() {
    co_await engine::Until([] { return DSystem::instance()->KeepsRecord(); });
    FirebaseCrashlytics::Log("Init SDK Purchase");
    Store::Current().Connect(AllProducts(), [](bool isReachable) {
        if (isReachable) return Store::Current().AskForOrders(TakeOrders);
        engine::log::Info("--> iap: the store can't be reached");
        storeLink = StoreLink::None;  // the next purchase tries again
    });
}

void HearFromStore() {
    static engine::PerRun<bool> isHeard;
    if (std::exchange(*isHeard, true)) return;
    Store::Current().ordered.Add([](const engine::StoreOrder& order) { StoreOrders::Take(order); });
    Store::Current().refused.Add(PaymentController::OnRefused);
}

}  // namespace

void IAPManager::InitSDKPurchase() {
    if (*storeLink != StoreLink::None) return;
    storeLink = StoreLink::Connecting;
    HearFromStore();
    DSystem::instance()->StartRoutine(ConnectStore());
}

bool IAPManager::IsInitialized() { return *storeLink == StoreLink::Ready; }

void IAPManager::BuyProductID(const std::string& sku, SpaceCondition space) {
    if (!IsInitialized() || !DSystem::instance()->KeepsRecord() || !StoreOrders::Note(sku, space)) {
        PurchaseReports::NotAsked(sku, "SDK do not init", "Not initialized");
        PaymentController::Fail(SharedText::kStoreNotReady);
        return InitSDKPurchase();
    }
    if (!Store::Current().Find(sku)) {
        PurchaseReports::NotAsked(sku, "Product not found", "The store does not sell it");
        return PaymentController::Fail(SharedText::kPurchaseFailed);
    }
    engine::log::Info("--> iap: buy " + sku);
    Store::Current().Buy(sku);
}

// ---- The store's prices

std::string IAPManager::GetLocalizedPrice(int purchaseId, std::string_view missing) {
    const StoreProduct* sold = SoldNow(ConfigManager::instance()->configSKU()->GetSKUByID(purchaseId));
    return sold ? engine::FormatCurrency(sold->price, sold->currency) : "$ " + std::string(missing);
}

double IAPManager::GetLocalizedPricingDecimal(int purchaseId, double missing) {
    const StoreProduct* sold = SoldNow(ConfigManager::instance()->configSKU()->GetSKUByID(purchaseId));
    return sold ? sold->price : missing;
}

std::string IAPManager::GetLocalizedPricingSymbolAfter(std::string_view sku, float price, bool isRealPrice) {
    const StoreProduct* sold = SoldNow(sku);
    return engine::FormatCurrency(sold && isRealPrice ? sold->price : price, sold ? sold->currency : "USD");
}

std::string IAPManager::GetLocalizedRealPrice(std::string_view sku) {
    const StoreProduct* sold = SoldNow(sku);
    return sold ? engine::ToText(sold->price)
                : std::to_string(ConfigManager::instance()->configSKU()->GetDefaultPrice(sku));
}

std::string IAPManager::GetCurrencyCode(std::string_view sku) {
    const StoreProduct* sold = SoldNow(sku);
    return sold ? sold->currency : "USD";
}

// Cut off, not rounded: 19.99 is 1998, as the server knows it from everybody.
int IAPManager::GetLocalPricingWithMinorUnit(std::string_view sku, int missing) {
    const StoreProduct* sold = SoldNow(sku);
    return sold ? engine::ToInt(sold->price * std::pow(10.0f, engine::CurrencyDecimals(sold->currency)))
                : missing;
}

// ---- The tables' prices

float IAPManager::GetSKUPrice(std::string_view sku) {
    ConfigManager& tables = *ConfigManager::instance();
    if (const auto* pack = tables.configPromotionPacks()->GetConfigBySku(sku)) return pack->priceDisplay;
    const ConfigSKURecord* product = tables.configSKU()->GetRecordBySKU(sku);
    const auto* item = product ? ItemIn({tables.configShopBankGoldItem(), tables.configShopBankCashItem(),
                                         tables.configShopBankBoxItem()},
                                        *product)
                               : nullptr;
    if (item) return item->price;
    const ConfigOneTimeOfferRecord* offer = OneTimeOfferController::OfferOf(sku);
    return offer ? offer->Price : 0;
}

float IAPManager::GetAveragePriceOfTheLast3SKU() {
    std::vector<float> prices;
    for (const std::string& sku : DSystem::instance()->GetPrevPurchasedArr())
        if (const float price = GetSKUPrice(sku); price > 0 && prices.size() < 3) prices.push_back(price);
    return prices.empty()
               ? 0
               : std::accumulate(prices.begin(), prices.end(), 0.0f) / static_cast<float>(prices.size());
}

}  // namespace Orvale
