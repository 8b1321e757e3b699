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
    std::string questId;  // the id in the quest tables; not saved, so each load looks for it there

    // Makes a quest from a row of the tables. The rewards can depend on the player's level, and on the
    // version of the game that he started first.
    static DailyQuestData createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                               DailyQuestDifficulty difficulty,
                                               const DailyQuestRecord& record);
    // There is one table of quests for each difficulty, and `index` is a position in that table. Gives
    // nothing if there is no such quest.
    static std::optional<DailyQuestData> createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                              DailyQuestDifficulty table, int index);
    // Despite its name, copies the type, objective and id of the quest at that position into this quest.
    // False if there is no such quest.
    bool checkDailyQuestData(DailyQuestDifficulty table, int index);
    int CompareTo(const DailyQuestData& other) const;  // for sorting by `rewardGold`
};

// A quest of a pass that older versions of the game had. Only src/unused/ shows such quests. Fields with the
// same names mean the same as in DailyQuestData.
struct NewQuestData {
    DailyQuestType questType{1};  // DailyQuestType::MakeGold
    int descriptionId = 0;
    int objectId = 0;
    int counterObjective = 0;
    int curCounter = 0;
    int rewardId = 0;      // stored, but not used
    int rewardAmount = 0;  // shown beside the quest, but never paid
    DailyQuestStatus status = DailyQuestStatus::NEW;
    std::string questId;

    static NewQuestData createDailyQuestData(const NewQuestRecord& record);
    int CompareTo(const NewQuestData& other) const;  // for sorting by `questType`
};

}  // namespace Orvale
