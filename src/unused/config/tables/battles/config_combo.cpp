#include "unused/config/tables/battles/config_combo.h"

#include <ranges>

namespace Orvale {

DESCRIBE(ConfigComboRecord, ID, from, Description, gold, sound)

void ConfigCombo::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

std::optional<ConfigComboRecord> ConfigCombo::GetGoldAtCombo(int combo) const {
    for (const ConfigComboRecord* row : std::views::reverse(records))
        if (row->from <= combo) return *row;
    return std::nullopt;
}

std::optional<ConfigComboRecord> ConfigCombo::GetGoldAtComboMax() const {
    if (isEmpty()) return std::nullopt;
    return GetGoldAtCombo(records.back()->from);
}

}  // namespace Orvale
