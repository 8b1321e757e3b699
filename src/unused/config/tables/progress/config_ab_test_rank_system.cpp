/*
 * Names the columns of the rank test table, indexes its rows by Type after loading, and finds a
 * variant's row through that index.
 */
#include "unused/config/tables/progress/config_ab_test_rank_system.h"

namespace Orvale {

DESCRIBE(ABTestRankSystemRecord, Type, EndlessRank, ChallengeRank, DailyQuestRank, MaxGunLevel,
         UpgradeGunPopup)

void ConfigABTestRankSystem::OnDataLoaded() { RebuildIndexField("Type"); }

ABTestRankSystemRecord* ConfigABTestRankSystem::GetABTestRankSystemRecord(std::string_view type) const {
    return FindRecordByIndex("Type", type);
}

}  // namespace Orvale
