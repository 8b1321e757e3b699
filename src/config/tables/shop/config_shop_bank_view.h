#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/shop_bank_category_type.h"

namespace Orvale {

// A section of the shop, such as "gold", and how its items are arranged in columns.
struct ConfigShopBankViewRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string itemType;      // the name of a ShopBankCategoryType
    std::string categoryName;  // the text id of the heading
    bool isShow = false;       // whether the shop has the section at all; see also `defaultShow`
    int rowNum = 0;            // unused
    int maxColumn = 0;         // the number of columns
    // The next three are lists, separated by ";".
    std::string spacingBetweenColumn;  // the gap between columns; only the first number counts
    std::string itemPerColumn;         // for each column, how many items it has
    std::string itemSpacingInColumn;   // for each column, the gap between its items
    std::string iconName;              // the icon of the button that leads to the section
    int rowPaddingTop = 0;
    int rowPaddingBot = 0;
    std::string requiredBundleName;  // bundles that the section needs, separated by ";"
    bool defaultShow = false;        // whether the section is shown; the server can decide otherwise
    // The columns from here on are unused.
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
    // For a section without `isShow`, the result is an empty record.
    ConfigShopBankViewRecord GetRecordByType(ShopBankCategoryType category) const;
    // Also for sections without `isShow`.
    std::vector<std::string> GetRequiredBundleNames(ShopBankCategoryType category) const;

    std::vector<ConfigShopBankViewRecord*> list_ConfigShopbankViewRecord;  // all sections with `isShow`

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
