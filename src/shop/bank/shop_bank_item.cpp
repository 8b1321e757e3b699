#include "shop/bank/shop_bank_item.h"

namespace Orvale {

DESCRIBE(ShopBankItem, btnBuy_Primary, btnBuy_Secondary, img_BackGround, img_IconItem, txt_Title, OnClickBuy)

void ShopBankItem::Init(const ShopBankItemData& data) { itemData = data; }

}  // namespace Orvale
