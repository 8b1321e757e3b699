#include "config/tables/battles/config_money_head_shot.h"

namespace Orvale {

DESCRIBE(ConfigMoneyHeadShotRecord, ID, fromRank, gold)
CONFIG_TABLE(ConfigMoneyHeadShot)

void ConfigMoneyHeadShot::OnDataLoaded() { RebuildIndexField("ID"); }

// Returns the cash for a headshot. `rank` is the player's level.
int ConfigMoneyHeadShot::GetGoldAtCombo(int rank) const {
    constexpr int kCashWithoutRow = 1;
    const auto* row = FindLast([&](const auto& level) { return level.fromRank <= rank; });
    return row ? row->gold : kCashWithoutRow;
}

}  // namespace Orvale
