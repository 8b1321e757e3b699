#include "config/tables/liveops/config_elo_step_up_purchase.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(ConfigELOStepUpPurchaseItemsRecord, ID, ItemDetail, str_ELO_SUPContainObjectStyle,
         str_ELO_SUPItemType, Val, (Amount, "0"))
DESCRIBE(ConfigELOStepUpPurchaseItemDetailRecord, ID, str_Type, Val, Amount)
CONFIG_TABLE(ConfigELOStepUpPurchaseItems)
CONFIG_TABLE(ConfigELOStepUpPurchaseItemDetail)

void ConfigELOStepUpPurchaseItemsRecord::ParseData() {
    ELO_SUPContainObjectStyle =
        engine::ParseEnum<Orvale::ELO_SUPContainObjectStyle>(str_ELO_SUPContainObjectStyle);
    ELO_SUPItemType = engine::ParseEnum<Orvale::ELO_SUPItemType>(str_ELO_SUPItemType);
}

void ConfigELOStepUpPurchaseItems::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

ConfigELOStepUpPurchaseItemsRecord* ConfigELOStepUpPurchaseItems::GetConfigBySKU(std::string_view sku) const {
    return FindFirst([&](const auto& step) { return step.Val == sku; });
}

std::vector<ConfigELOStepUpPurchaseItemDetailRecord*> ConfigELOStepUpPurchaseItemDetail::GetConfigById(
    int id) const {
    return FindAll([&](const auto& item) { return item.ID == id; });
}

}  // namespace Orvale
