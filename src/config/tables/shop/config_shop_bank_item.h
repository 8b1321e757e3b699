#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigShopBankItemRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int purchaseId = 0;  // of its product in ConfigSKU
    std::string desc;
    std::string title;
    int itemValue = 0;
    int itemFormatId = 0;  // of its frame
    float price = 0;
    std::string priceUnit;
    float fakePrice = 0;
    std::string backGroundImage;
    std::string itemImage;
    float itemSizeScale = 0;
    float itemImagePosY = 0;
    std::string bannerDesc;
    std::string specialDesc;
    bool isShow = false;
    std::string itemReward;
    std::string itemRewardAmount;
    int levelUnlocked = 0;
};

// What a section of the store screen sells. Each section has a table of its own.
class ConfigShopBankItem : public VAzaveziru::GConfigDataTable<ConfigShopBankItemRecord> {
public:
    ConfigShopBankItemRecord* GetConfigByPurchaseId(int purchaseId) const;
    ConfigShopBankItemRecord* GetConfigByIndex(int position) const;  // shown or not; none beyond the last
    ConfigShopBankItemRecord* GetConfigBySku(std::string_view sku) const;

    std::vector<ConfigShopBankItemRecord*> list_ConfigShopbankGoldCashItemRecord;  // those that are shown

private:
    void OnDataLoaded() override;
};

struct ConfigShopBankFormatItemRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float width = 0;
    float height = 0;
};

// The frames around items.
class ConfigShopBankFormatItem : public VAzaveziru::GConfigDataTable<ConfigShopBankFormatItemRecord> {
public:
    ConfigShopBankFormatItemRecord* GetRecordById(int id) const {
        return FindLast([&](const auto& frame) { return frame.id == id; });
    }
};

}  // namespace Orvale
