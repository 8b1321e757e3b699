/*
 * Walks achievement families, whose rows share a nameId, and picks the step that matters for each.
 * Steps are told apart by nameIndex, and progress comes from the caller, keyed by nameId.
 */
#include "unused/config/tables/progress/config_achievement_v2.h"

#include "game/helpers/game_text.h"

#include "unused/game/records/achievement_v2_item_data.h"

namespace Orvale {

DESCRIBE(AchievementV2Record, achievementId, nameId, nameIndex, groupId, descId, objectiveType, counter,
         rewardValue, rewardType, tier, hidden, extraInfo, globalStat, unlockType, unlockValue)
DESCRIBE(AchievementGroupV2Record, id, nameId, rewardValue, rewardType)

std::string AchievementV2Record::GetName() const {
    const std::string name = DUtil::GetString(nameId);
    return nameIndex == 0 ? name : engine::Format("{0} {1}", name, nameIndex);
}

AchievementV2Record* ConfigAchievementV2::GetStartAchievement(int nameId) const {
    return FindFirst([&](const auto& row) { return row.nameId == nameId; });
}

AchievementV2Record* ConfigAchievementV2::GetNextAchievement(const AchievementV2Record& current) const {
    // Steps of a family need consecutive ids. After the last step, the next id belongs to another
    // family or to no row, and both give null.
    AchievementV2Record* next = GetAchievement(current.achievementId + 1);
    return next && next->nameId == current.nameId ? next : nullptr;
}

void ConfigAchievementV2::DoActionOnStartAchievements(const Action& action) const {
    // The set lets only the first row of each nameId through, so table order decides which step
    // counts as the start.
    std::set<int> seen;
    for (AchievementV2Record* row : records)
        if (seen.insert(row->nameId).second && action) action(*row);
}

void ConfigAchievementV2::DoActionOnFirstAchievementsOfType(const std::map<int, AchievementV2ItemData>& data,
                                                            const Check& checkType, const Action& action,
                                                            int& totalOfSameTypes) const {
    totalOfSameTypes = 0;
    std::set<int> seen;
    const AchievementV2Record* first = nullptr;  // of the family
    for (AchievementV2Record* row : records) {
        if (!first) first = row;
        if (!checkType(*row)) continue;
        // Counted before the checks below, so steps that get no action are included.
        ++totalOfSameTypes;
        if (first->nameId != row->nameId) first = row;
        if (seen.contains(row->nameId)) continue;

        // The distance from the family's first step, starting at 0, to compare with claimCount.
        // Rows of a family must stand together for this.
        const int step = row->nameIndex - first->nameIndex;
        if (const auto found = data.find(row->nameId); found != data.end()) {
            const AchievementV2ItemData& progress = found->second;
            // With claimCount 2 and completedTime 0, steps 0 and 1 are over and step 2 gets the
            // action. Once completedTime is set every step is over, and only step 1, the last one
            // claimed, gets it.
            const bool isOver = progress.completedTime != 0 || step < progress.claimCount;
            const bool isLastClaimed = progress.completedTime >= 1 && progress.claimCount == step + 1;
            if (isOver && !isLastClaimed) continue;
        }
        action(*row);
        seen.insert(row->nameId);
    }
}

}  // namespace Orvale
