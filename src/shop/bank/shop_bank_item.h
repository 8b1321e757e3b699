#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/shop_bank_category_type.h"

namespace Orvale {

struct ConfigShopBankItemRecord;

DESCRIBED_ENUM(ShopBankItemStatus, int, NONE = 0, NORMAL = 1, LOCK = 2, DEACTIVE = 3)

struct ShopBankItemData {
    const ConfigShopBankItemRecord* configShopBankItemRecord = nullptr;
    ShopBankCategoryType categoryType = ShopBankCategoryType::NONE;
    ShopBankItemStatus itemStatus = ShopBankItemStatus::NONE;
};

// Something that the store sells, as a row of its section's table says. Init also shows it anew.
class ShopBankItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(const ShopBankItemData& data);
    virtual void CheckItemBox() {}

    engine::Ref<engine::Button> btnBuy_Primary, btnBuy_Secondary;  // all of the cell, and its price
    std::string item_SKU;                                          // empty for what costs no real money

protected:
    virtual void OnClickBuy() {}
    const ConfigShopBankItemRecord& Record() const { return *itemData.configShopBankItemRecord; }
    void TakeFormat();  // its size, from the table of formats
    void TakeBackground();

    ShopBankItemData itemData;
    engine::Ref<engine::Image> img_BackGround, img_IconItem;
    engine::Ref<engine::Label> txt_Title;
};

}  // namespace Orvale
