/*
 * Finds what a combo pays: the last row whose threshold it has reached.
 */
#include "unused/config/tables/battles/config_combo.h"

namespace Orvale {

DESCRIBE(ConfigComboRecord, ID, from, Description, gold, sound)

void ConfigCombo::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

std::optional<ConfigComboRecord> ConfigCombo::GetGoldAtCombo(int combo) const {
    // Searched from the back: with rows from 2, 5 and 10, a combo of 7 gets the row of 5, and 1
    // gets none.
    const auto row =
        std::find_if(records.rbegin(), records.rend(), [&](auto* it) { return it->from <= combo; });
    return row == records.rend() ? std::nullopt : std::optional(**row);
}

std::optional<ConfigComboRecord> ConfigCombo::GetGoldAtComboMax() const {
    // An empty table has no back() to read.
    if (isEmpty()) return std::nullopt;
    return GetGoldAtCombo(records.back()->from);
}

}  // namespace Orvale
