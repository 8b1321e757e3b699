#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/shop_bank_category_type.h"

namespace Orvale {

// A section of the store screen and how its items are laid out. Lists are joined by ";".
struct ConfigShopBankViewRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string itemType;  // a ShopBankCategoryType
    std::string categoryName;
    bool isShow = false;
    int rowNum = 0;
    int maxColumn = 0;
    std::string spacingBetweenColumn;  // of each row
    std::string itemPerColumn;         // of each column
    std::string itemSpacingInColumn;   // of each column
    std::string iconName;
    int rowPaddingTop = 0;
    int rowPaddingBot = 0;
    std::string requiredBundleName;
    bool defaultShow = false;
    bool controlChildSize_Width = false;
    bool controlChildSize_Height = false;
    bool useChildScale_Width = false;
    bool useChildScale_Height = false;
    bool childForceExpand_Width = false;
    bool childForceExpand_Height = false;
    int horizontalFit = 0;
    int verticalFit = 0;

    ShopBankCategoryType Category() const { return engine::ParseEnum<ShopBankCategoryType>(itemType); }
};

class ConfigShopBankView : public VAzaveziru::GConfigDataTable<ConfigShopBankViewRecord> {
public:
    ConfigShopBankViewRecord GetRecordByType(ShopBankCategoryType category) const;  // empty when not shown
    std::vector<std::string> GetRequiredBundleNames(ShopBankCategoryType category) const;

    std::vector<ConfigShopBankViewRecord*> list_ConfigShopbankViewRecord;  // the sections that are shown

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
