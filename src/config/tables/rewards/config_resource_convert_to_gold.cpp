#include "config/tables/rewards/config_resource_convert_to_gold.h"

#include "core/is_one_of.h"

namespace Orvale {

DESCRIBE(ConfigResourceConvertToGoldRecord, id, type, iconName, value, goldConverted)
CONFIG_TABLE(ConfigResourceConvertToGold)

namespace {
constexpr std::string_view kResourcesWithoutNames[] = {"GOLD", "CASH", "DIAMOND", "GRENADE", "AIDKID"};
}

void ConfigResourceConvertToGold::OnDataLoaded() { RebuildIndexField("id"); }

ConfigResourceConvertToGoldRecord* ConfigResourceConvertToGold::GetResourceDetail(
    std::string_view type, std::string_view name) const {
    const bool matchesAnyName = IsOneOf(type, kResourcesWithoutNames);
    return FindFirst(
        [&](const auto& row) { return row.type == type && (matchesAnyName || row.iconName == name); });
}

}  // namespace Orvale
