#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/shop_bank_category_type.h"

namespace Orvale {

struct ConfigShopBankItemRecord;

// Every cell gets a status, but nothing depends on it.
DESCRIBED_ENUM(ShopBankItemStatus, int, NONE = 0, NORMAL = 1, LOCK = 2, DEACTIVE = 3)

struct ShopBankItemData {
    const ConfigShopBankItemRecord* configShopBankItemRecord = nullptr;
    ShopBankCategoryType categoryType = ShopBankCategoryType::NONE;
    ShopBankItemStatus itemStatus = ShopBankItemStatus::NONE;
};

// A cell in the shop that sells one thing. The shop consists of blocks, such as the one for gold. Each block
// has a table, and the thing is a row of this table.
class ShopBankItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the thing that the cell sells. The shop calls this again whenever its goods have changed.
    virtual void Init(const ShopBankItemData& data);
    virtual void CheckItemBox() {}  // for boxes only: shows the box that the cell sells now

    // The first button covers the whole cell, and the second one has the price. Both buy the thing.
    engine::Ref<engine::Button> btnBuy_Primary, btnBuy_Secondary;
    std::string item_SKU;  // the product's id in the store; empty if the thing costs no real money

protected:
    virtual void OnClickBuy() {}  // runs when the player presses one of the two buttons
    const ConfigShopBankItemRecord& Record() const { return *itemData.configShopBankItemRecord; }
    void TakeFormat();      // gives the cell the size that the thing's row in the table asks for
    void TakeBackground();  // the same for the background

    ShopBankItemData itemData;
    engine::Ref<engine::Image> img_BackGround, img_IconItem;
    engine::Ref<engine::Label> txt_Title;
};

}  // namespace Orvale
