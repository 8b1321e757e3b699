#pragma once

#include <functional>
#include <map>
#include <set>

#include "config/config_data_table.h"
#include "terms/achievement2_type.h"

namespace Orvale {

struct AchievementV2ItemData;

// Achievements in families: each has steps, one row each, that share a name. No files come with these tables.

struct AchievementV2Record {
    DESCRIBED_RECORD()
    int achievementId = 0;
    int nameId = 0;              // the family
    std::uint8_t nameIndex = 0;  // the step
    std::uint8_t groupId = 0;
    int descId = 0;
    std::uint8_t objectiveType = 0;  // an Achievement2Type
    int counter = 0;
    std::uint8_t rewardValue = 0;
    std::uint8_t rewardType = 0;
    std::uint8_t tier = 0;
    std::uint8_t hidden = 0;
    std::int16_t extraInfo = 0;
    float globalStat = 0;
    std::uint8_t unlockType = 0;
    std::int16_t unlockValue = 0;

    bool IsHidden() const { return hidden == 1; }
    bool IsGold() const { return rewardType == 0; }
    bool HasUnlockCond() const { return unlockType != 0; }
    Achievement2UnlockCond GetUnlockType() const { return static_cast<Achievement2UnlockCond>(unlockType); }
    std::string GetName() const;
};

class ConfigAchievementV2 : public VAzaveziru::GConfigDataTable<AchievementV2Record> {
public:
    using Action = std::function<void(AchievementV2Record&)>;
    using Check = std::function<bool(const AchievementV2Record&)>;

    AchievementV2Record* GetAchievement(int achievementId) const {
        return FindRecordByIndex("achievementId", achievementId);
    }
    AchievementV2Record* GetStartAchievement(int nameId) const;                         // the family's first
    AchievementV2Record* GetNextAchievement(const AchievementV2Record& current) const;  // in its family

    void DoActionOnStartAchievements(const Action& action) const;

    // For each family, the step that the player is at, of those that pass `checkType`. `data` is his progress
    // by family. Counts all steps that pass.
    void DoActionOnFirstAchievementsOfType(const std::map<int, AchievementV2ItemData>& data,
                                           const Check& checkType, const Action& action,
                                           int& totalOfSameTypes) const;

private:
    void OnDataLoaded() override { RebuildIndexField("achievementId"); }
};

struct AchievementGroupV2Record {
    DESCRIBED_RECORD()
    int id = 0;
    int nameId = 0;
    std::uint8_t rewardValue = 0;
    std::uint8_t rewardType = 0;

    std::set<Achievement2Type> types;

    bool IsGold() const { return rewardType == 0; }
};

class ConfigAchievementGroupV2 : public VAzaveziru::GConfigDataTable<AchievementGroupV2Record> {};

}  // namespace Orvale
