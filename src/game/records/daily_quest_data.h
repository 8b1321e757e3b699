#pragma once

#include <optional>
#include <string>

#include "engine/core/enum_info.h"

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

struct DailyQuestRecord;
struct NewQuestRecord;
enum class DailyQuestDifficulty : int;
enum class DailyQuestType : int;

DESCRIBED_ENUM(DailyQuestStatus, int, NEW = 0, DONE = 1, CLAIMED = 2, CLAIMED_X2 = 3)

// One of the player's daily quests.
struct DailyQuestData {
    DailyQuestType questType{1};  // DailyQuestType::MakeGold
    int descriptionId = 0;        // a text id
    int objectId = 0;             // stored, but not used
    int counterObjective = 0;     // the number that the player has to reach
    int curCounter = 0;           // the number that he has reached
    int oldCounter = 0;           // stored, but not used
    int rewardMoney = 0;          // cash
    int rewardGold = 0;
    DailyQuestDifficulty difficulty{};
    DailyQuestStatus status = DailyQuestStatus::NEW;
    std::string questId;  // the id in the quest tables, from which each load takes it again

    static DailyQuestData createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                               DailyQuestDifficulty difficulty,
                                               const DailyQuestRecord& record);
    // There is one table of quests for each difficulty, and `index` is a position in that table. Gives
    // nothing if there is no such quest.
    static std::optional<DailyQuestData> createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                              DailyQuestDifficulty table, int index);
    // Takes over the type, objective and id of the quest at that position. False if there is no such quest.
    bool checkDailyQuestData(DailyQuestDifficulty table, int index);
    int CompareTo(const DailyQuestData& other) const;  // for sorting by `rewardGold`
};

// One quest of the older daily pass. The fields mean the same as in DailyQuestData.
struct NewQuestData {
    DailyQuestType questType{1};  // DailyQuestType::MakeGold
    int descriptionId = 0;
    int objectId = 0;
    int counterObjective = 0;
    int curCounter = 0;
    int rewardId = 0;
    int rewardAmount = 0;
    DailyQuestStatus status = DailyQuestStatus::NEW;
    std::string questId;

    static NewQuestData createDailyQuestData(const NewQuestRecord& record);
    int CompareTo(const NewQuestData& other) const;  // for sorting by `questType`
};

}  // namespace Orvale
