/*
 * Finds the items of a shop section by purchaseId, row or sku. The table builds no index of its
 * own, so a search by purchaseId goes through the rows and takes the first match.
 */
#include "config/tables/shop/config_shop_bank_item.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"

namespace Orvale {

DESCRIBE(ConfigShopBankItemRecord, id, purchaseId, desc, title, itemValue, itemFormatId, price, priceUnit,
         fakePrice, backGroundImage, itemImage, itemSizeScale, itemImagePosY, bannerDesc, specialDesc, isShow,
         itemReward, itemRewardAmount, levelUnlocked)
DESCRIBE(ConfigShopBankFormatItemRecord, id, width, height)
CONFIG_TABLE(ConfigShopBankItem)
CONFIG_TABLE(ConfigShopBankFormatItem)

void ConfigShopBankItem::OnDataLoaded() {
    list_ConfigShopbankGoldCashItemRecord = FindAll([](const auto& item) { return item.isShow; });
}

// Items that don't cost real money share the purchaseId 0, so a search for 0 gives just the first
// of them.
ConfigShopBankItemRecord* ConfigShopBankItem::GetConfigByPurchaseId(int purchaseId) const {
    return FindFirst([&](const auto& item) { return item.purchaseId == purchaseId; });
}

ConfigShopBankItemRecord* ConfigShopBankItem::GetConfigByIndex(int position) const {
    return position >= 0 && position < count() ? records[position] : nullptr;
}

ConfigShopBankItemRecord* ConfigShopBankItem::GetConfigBySku(std::string_view sku) const {
    // The rows have no sku. ConfigSKU turns it into a product, whose id is the item's purchaseId;
    // null if either step finds nothing.
    const ConfigSKURecord* product = ConfigManager::instance()->configSKU()->GetRecordBySKU(sku);
    return product ? GetConfigByPurchaseId(product->id) : nullptr;
}

}  // namespace Orvale
