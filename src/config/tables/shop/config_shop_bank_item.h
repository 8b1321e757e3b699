#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigShopBankItemRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int purchaseId = 0;     // a row of ConfigSKU; 0 for an item that doesn't cost real money
    std::string desc;       // a text that only code in src/unused/ shows
    std::string title;      // a text id
    int itemValue = 0;      // the amount of cash or gold, or which card box
    int itemFormatId = 0;   // a row of ConfigShopBankFormatItem
    float price = 0;        // 0: free
    std::string priceUnit;  // "GOLD", "CASH" or, for US dollars, "IAP"
    float fakePrice = 0;    // unused
    std::string backGroundImage;
    std::string itemImage;
    float itemSizeScale = 0;  // the size of `itemImage`
    float itemImagePosY = 0;
    std::string bannerDesc;   // a text for the banner, not a text id; empty: none
    std::string specialDesc;  // a second text, likewise
    bool isShow = false;      // no effect: the shop shows every item of its tables
    // The contents of an offer: pictures and amounts, separated by ";". Only code in src/unused/ shows them.
    std::string itemReward;
    std::string itemRewardAmount;
    int levelUnlocked = 0;  // unused
};

// The items in a section of the shop, such as "gold". Each section has a table of its own.
class ConfigShopBankItem : public VAzaveziru::GConfigDataTable<ConfigShopBankItemRecord> {
public:
    ConfigShopBankItemRecord* GetConfigByPurchaseId(int purchaseId) const;
    ConfigShopBankItemRecord* GetConfigByIndex(int position) const;  // from 0; null after the last row
    ConfigShopBankItemRecord* GetConfigBySku(std::string_view sku) const;

    // Despite its name, all items of this table with `isShow`, whatever they are. No code reads this list.
    std::vector<ConfigShopBankItemRecord*> list_ConfigShopbankGoldCashItemRecord;

private:
    void OnDataLoaded() override;
};

struct ConfigShopBankFormatItemRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float width = 0;
    float height = 0;
};

// The sizes of the cells in which the shop shows items.
class ConfigShopBankFormatItem : public VAzaveziru::GConfigDataTable<ConfigShopBankFormatItemRecord> {
public:
    ConfigShopBankFormatItemRecord* GetRecordById(int id) const {
        return FindLast([&](const auto& frame) { return frame.id == id; });
    }
};

}  // namespace Orvale
