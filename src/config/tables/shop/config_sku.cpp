#include "config/tables/shop/config_sku.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "engine/math/numbers.h"
#include "liveops/event_statics.h"

namespace Orvale {

// In a pair such as (DefaultPrice, "0"), the text is the value of an empty cell.
DESCRIBE(ConfigSKURecord, id, sku, ProductType, (DefaultPrice, "0"))
CONFIG_TABLE(ConfigSKU)

namespace {
// Rounds down. As 4.99 can't be stored exactly, it becomes 498 instead of 499.
int InCents(float price) { return engine::ToInt(price * 100); }
}  // namespace

std::string ConfigSKU::GetSKUByID(int id) const {
    const auto* product = FindFirst([&](const auto& row) { return row.id == id; });
    return product ? product->sku : "";
}

ConfigSKURecord* ConfigSKU::GetRecordBySKU(std::string_view sku) const {
    return FindFirst([&](const auto& row) { return row.sku == sku; });
}

int ConfigSKU::GetDefaultPrice(std::string_view sku) const {
    const ConfigSKURecord* product = GetRecordBySKU(sku);
    if (!product) return 0;
    const auto* pack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku);
    if (pack) return InCents(pack->priceDisplay);
    if (product->DefaultPrice > 0) return product->DefaultPrice;
    const EventBundleIAPInfo* event = EventStatics::GetIAPProduct(sku);
    return event ? InCents(event->price) : 0;
}

ProductType ConfigSKU::GetProductType(std::string_view sku) const {
    const ConfigSKURecord* product = GetRecordBySKU(sku);
    return product ? product->ProductType : ProductType::Unknown;
}

}  // namespace Orvale
