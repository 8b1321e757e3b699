#include "config/tables/battles/config_money_head_shot.h"

#include <ranges>

namespace Orvale {

DESCRIBE(ConfigMoneyHeadShotRecord, ID, fromRank, gold)
CONFIG_TABLE(ConfigMoneyHeadShot)

void ConfigMoneyHeadShot::OnDataLoaded() { RebuildIndexField("ID"); }

int ConfigMoneyHeadShot::GetGoldAtCombo(int rank) const {
    for (const ConfigMoneyHeadShotRecord* row : std::views::reverse(records))
        if (row->fromRank <= rank) return row->gold;
    return 1;
}

}  // namespace Orvale
