#include "config/tables/progress/config_rank_up.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ConfigRankUpRecord, id, powerIncrease, rateStep, rateIncrease, range, costBasePower,
         costIncreasePower, costCeilingRank, costCeilingNumber, A, B, C)
CONFIG_TABLE(ConfigRankUp)

// The rows are sorted by `range`, so the last one that begins at this rank or below is the right one.
ConfigRankUpRecord* ConfigRankUp::GetConfigAtRank(int rank) const {
    return FindLast([&](const auto& row) { return row.range <= rank; });
}

ConfigRankUpRecord* ConfigRankUp::GetCurrentConfigByUserRank() const {
    const int rank = GameHub::instance()->userData->RankLevel();
    return rank == 0 ? nullptr : GetConfigAtRank(rank);
}

ConfigRankUpRecord* ConfigRankUp::GetConfigNextRank() const {
    return GetConfigAtRank(GameHub::instance()->userData->RankLevel() + 1);
}

}  // namespace Orvale
