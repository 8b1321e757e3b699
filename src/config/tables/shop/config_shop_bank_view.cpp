/*
 * Picks the sections that the shop shows and collects the bundles that a category needs. If
 * several rows have the same category, GetRecordByType takes the last shown one, while
 * GetRequiredBundleNames joins the names of all of them.
 */
#include "config/tables/shop/config_shop_bank_view.h"

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigShopBankViewRecord, id, itemType, categoryName, isShow, rowNum, maxColumn,
         spacingBetweenColumn, itemPerColumn, itemSpacingInColumn, iconName, rowPaddingTop, rowPaddingBot,
         requiredBundleName, defaultShow, controlChildSize_Width, controlChildSize_Height,
         useChildScale_Width, useChildScale_Height, childForceExpand_Width, childForceExpand_Height,
         horizontalFit, verticalFit)
CONFIG_TABLE(ConfigShopBankView)

void ConfigShopBankView::OnDataLoaded() {
    list_ConfigShopbankViewRecord = FindAll([](const auto& section) { return section.isShow; });
}

// The result is a copy, so changes to it don't reach the table. If no section is shown for the
// category, it is a default record, as there is no null to test for.
ConfigShopBankViewRecord ConfigShopBankView::GetRecordByType(ShopBankCategoryType category) const {
    const auto* shown =
        FindLast([&](const auto& section) { return section.isShow && section.Category() == category; });
    return shown ? *shown : ConfigShopBankViewRecord();
}

std::vector<std::string> ConfigShopBankView::GetRequiredBundleNames(ShopBankCategoryType category) const {
    std::vector<std::string> names;
    // Hidden sections count here, too, and a name that is listed twice is returned twice. Empty
    // parts are dropped, so "a;;b" gives "a" and "b".
    for (const ConfigShopBankViewRecord* section : records)
        if (section->Category() == category)
            for (std::string& name :
                 engine::Split(section->requiredBundleName, ";", engine::EmptyParts::Drop))
                names.push_back(std::move(name));
    return names;
}

}  // namespace Orvale
