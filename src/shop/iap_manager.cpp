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

// The connection to the store. Ready means that the store has sent its products and orders.
enum class StoreLink { None, Connecting, Ready };
engine::PerRun<StoreLink> storeLink;

// ---- What is for sale

// The row that sells this product in one of the shop's tables (`sections`), or null.
const ConfigShopBankItemRecord* ItemIn(std::initializer_list<const ConfigShopBankItem*> sections,
                                       const ConfigSKURecord& product) {
    for (const ConfigShopBankItem* section : sections)
        if (const auto* item = section->GetConfigByPurchaseId(product.id)) return item;
    return nullptr;
}

// Products that are in no table of the normal game, each with the number of the text that is its name. "elo"
// stands for the live events, and "est" for the Outbreak.
constexpr std::pair<std::string_view, int> kOtherNames[] = {{PRODUCT("promo.hijack.membership"), 28032},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack1"), 28225},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack2"), 28226},
                                                            {PRODUCT("elo.lucky.form2.ticket.pack3"), 28227},
                                                            {PRODUCT("elo.stepup.pack1"), 102521},
                                                            {PRODUCT("elo.stepup.pack2"), 102521},
                                                            {PRODUCT("refillenergy.est"), 28308},
                                                            {PRODUCT("est.token.booster"), 28309}};

// The name that the player reads when the test store asks him to confirm the purchase. A real store has names
// of its own.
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
    std::string_view title;
    if (pack)
        title = pack->title;
    else if (item)
        title = item->title;
    const auto titleText = engine::ParseInt(title);
    return titleText ? DUtil::GetString(*titleText) : product.sku;
}

StoreProduct ForStore(const ConfigSKURecord& product) {
    const float price = IAPManager::GetSKUPrice(product.sku);
    // The price is rounded to cents because 4.99 as a `float` is a little less than 4.99 as a `double`.
    // Without a price in the tables, DefaultPrice applies, which is in cents.
    return {.id = product.sku,
            .name = [product] { return NameOf(product); },
            .kind = static_cast<StoreProduct::Kind>(product.ProductType),
            .price = price > 0 ? std::round(price * 100.0) / 100 : product.DefaultPrice / 100.0};
}

std::vector<StoreProduct> AllProducts() {
    std::vector<StoreProduct> products;
    for (const ConfigSKURecord* product : *ConfigManager::instance()->configSKU())
        products.push_back(ForStore(*product));
    return products;
}

// The product with its price for this player. Null if the store isn't connected or doesn't sell the product.
// If the store doesn't know the id, this looks for the id without the ending that another platform's store
// adds.
const StoreProduct* SoldNow(std::string_view sku) {
    if (!IAPManager::IsInitialized()) return nullptr;
    const StoreProduct* product = Store::Current().Find(sku);
    return product ? product : Store::Current().Find(DUtil::TrimAppleStorePurchaseId(sku));
}

// ---- Connecting

// Runs when the store has answered, which completes the connection.
void TakeOrders(const std::vector<engine::StoreOrder>& orders) {
    storeLink = StoreLink::Ready;
    VIPSubscriptionController::SyncWithOrders(orders);
    for (const engine::StoreOrder& order : orders) StoreOrders::Take(order);
}

// Connects as soon as purchases can be saved (KeepsRecord).
engine::Routine<> ConnectStore() {
    co_await engine::Until([] { return DSystem::instance()->KeepsRecord(); });
    FirebaseCrashlytics::Log("Init SDK Purchase");
    Store::Current().Connect(AllProducts(), [](bool isReachable) {
        if (isReachable) return Store::Current().AskForOrders(TakeOrders);
        engine::log::Info("--> iap: the store can't be reached");
        storeLink = StoreLink::None;  // the next purchase tries again
    });
}

// Each new attempt to connect calls this function, but the store's events need only one subscription.
void SubscribeToStore() {
    static engine::PerRun<bool> hasSubscribed;
    if (std::exchange(*hasSubscribed, true)) return;
    Store::Current().ordered.Add([](const engine::StoreOrder& order) { StoreOrders::Take(order); });
    Store::Current().refused.Add(PaymentController::OnRefused);
}

}  // namespace

void IAPManager::InitSDKPurchase() {
    if (*storeLink != StoreLink::None) return;
    storeLink = StoreLink::Connecting;
    SubscribeToStore();
    DSystem::instance()->StartRoutine(ConnectStore());
}

bool IAPManager::IsInitialized() { return *storeLink == StoreLink::Ready; }

void IAPManager::BuyProductID(const std::string& sku, SpaceCondition space) {
    const bool canSave = DSystem::instance()->KeepsRecord();
    // Note writes to the disk, so it is called only if the store can be asked at all.
    if (!IsInitialized() || !canSave || !StoreOrders::Note(sku, space)) {
        PurchaseReports::NotAsked(sku, /*reason=*/"SDK do not init", /*detail=*/"Not initialized");
        PaymentController::Fail(SharedText::kStoreNotReady);
        return InitSDKPurchase();  // so that the next purchase may work
    }
    if (!Store::Current().Find(sku)) {  // unlike SoldNow, a purchase needs exactly the store's id
        PurchaseReports::NotAsked(sku, /*reason=*/"Product not found",
                                  /*detail=*/"The store does not sell it");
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

// The store's price is in a unit such as dollars ("4.99"), but the table's price is in cents ("499"). This
// difference is intended.
std::string IAPManager::GetLocalizedRealPrice(std::string_view sku) {
    const StoreProduct* sold = SoldNow(sku);
    return sold ? engine::ToText(sold->price)
                : std::to_string(ConfigManager::instance()->configSKU()->GetDefaultPrice(sku));
}

std::string IAPManager::GetCurrencyCode(std::string_view sku) {
    const StoreProduct* sold = SoldNow(sku);
    return sold ? sold->currency : "USD";
}

// The result is cut off and not rounded, so 19.99 dollars become 1998 cents. The game's server has always
// received prices in this way.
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

// The list of purchases begins with the oldest, so these are the first three that have a price, not the last.
float IAPManager::GetAveragePriceOfTheLast3SKU() {
    constexpr std::size_t kPurchases = 3;
    std::vector<float> prices;
    for (const std::string& sku : DSystem::instance()->GetPrevPurchasedArr()) {
        const float price = GetSKUPrice(sku);
        if (price > 0 && prices.size() < kPurchases) prices.push_back(price);
    }
    return prices.empty()
               ? 0
               : std::accumulate(prices.begin(), prices.end(), 0.0f) / static_cast<float>(prices.size());
}

}  // namespace Orvale
