#include "shop/bank/shop_bank_item.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_sku.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ShopBankItem, btnBuy_Primary, btnBuy_Secondary, img_BackGround, img_IconItem, txt_Title, OnClickBuy)

void ShopBankItem::Init(const ShopBankItemData& data) {
    itemData = data;
    const int productId = Record().purchaseId;
    item_SKU = productId > 0 ? ConfigManager::instance()->configSKU()->GetSKUByID(productId) : "";
}

void ShopBankItem::TakeFormat() {
    const auto* format =
        ConfigManager::instance()->configShopBankFormatItem()->GetRecordById(Record().itemFormatId);
    if (format) Get<engine::Box>()->SetSize({format->width, format->height});
}

void ShopBankItem::TakeBackground() {
    engine::Colour tint;  // GetSpriteBGItemShopBank sets this
    const auto picture = GUIManager::instance()->GetSpriteBGItemShopBank(Record().backGroundImage, tint);
    if (picture) img_BackGround->SetPicture(picture);
    img_BackGround->SetColour(tint);
}

}  // namespace Orvale
