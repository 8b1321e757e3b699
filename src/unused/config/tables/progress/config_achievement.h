/*
 * An achievement row and a table that finds rows by achievementId, through an index rebuilt after
 * loading. The queries by order or type ignore their argument and answer with null, zero or an
 * empty list, so callers find nothing to go on to.
 */
#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct AchievementRecord {
    DESCRIBED_RECORD()
    int achievementId = 0;
    std::uint16_t nameId = 0;
    std::uint16_t descId = 0;
    std::uint8_t objectiveType = 0;
    int _counter = 0;
    int _counterIOS = 0;
    int counterIOS = 0;
    std::uint8_t IdObject = 0;
    int IdObjectName = 0;
    std::string IdGoogleAchi;
    std::uint8_t rewardGold = 0;
    std::string iconName;
    std::uint8_t skull = 0;
    bool isFeedFB = false;
    int feedFBPayMoney = 0;
    int loop = 0;
};

// The first achievements. No file comes with this table, and they have no order or types any more.
class ConfigAchievement : public VAzaveziru::GConfigDataTable<AchievementRecord> {
public:
    AchievementRecord* GetAchievement(int achievementId) const {
        // The column name must match the one that OnDataLoaded indexes.
        return FindRecordByIndex("achievementId", achievementId);
    }
    AchievementRecord* GetNextAchievementById(int) const { return nullptr; }
    AchievementRecord* GetFirsttAchievementByType(int) const { return nullptr; }
    int CountAchievementByType(int) const { return 0; }
    std::vector<int> ListOfAchievementType() const { return {}; }

private:
    void OnDataLoaded() override { RebuildIndexField("achievementId"); }
};

}  // namespace Orvale
