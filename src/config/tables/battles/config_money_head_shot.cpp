#include "config/tables/battles/config_money_head_shot.h"

namespace Orvale {

DESCRIBE(ConfigMoneyHeadShotRecord, ID, fromRank, gold)
CONFIG_TABLE(ConfigMoneyHeadShot)

void ConfigMoneyHeadShot::OnDataLoaded() { RebuildIndexField("ID"); }

int ConfigMoneyHeadShot::GetGoldAtCombo(int rank) const {
    const auto row =
        std::find_if(records.rbegin(), records.rend(), [&](auto* it) { return it->fromRank <= rank; });
    return row == records.rend() ? 1 : (*row)->gold;
}

}  // namespace Orvale
