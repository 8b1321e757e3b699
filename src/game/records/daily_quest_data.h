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

// One quest of the day.
struct DailyQuestData {
    DailyQuestType questType{1};  // MakeGold
    int descriptionId = 0;        // text ids
    int objectId = 0;
    int counterObjective = 0;
    int curCounter = 0;
    int oldCounter = 0;
    int rewardMoney = 0;
    int rewardGold = 0;
    DailyQuestDifficulty difficulty{};
    DailyQuestStatus status = DailyQuestStatus::NEW;
    std::string questId;  // not saved: the tables know it

    static DailyQuestData createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                               DailyQuestDifficulty difficulty,
                                               const DailyQuestRecord& record);
    static std::optional<DailyQuestData> createDailyQuestData(const DataNetworkTransfer::UserData& user,
                                                              DailyQuestDifficulty table, int index);
    bool checkDailyQuestData(DailyQuestDifficulty table,
                             int index);               // takes that row's goal; false without one
    int CompareTo(const DailyQuestData& other) const;  // by gold
};

// One quest of the older daily pass.
struct NewQuestData {
    DailyQuestType questType{1};  // MakeGold
    int descriptionId = 0;
    int objectId = 0;
    int counterObjective = 0;
    int curCounter = 0;
    int rewardId = 0;
    int rewardAmount = 0;
    DailyQuestStatus status = DailyQuestStatus::NEW;
    std::string questId;

    static NewQuestData createDailyQuestData(const NewQuestRecord& record);
    int CompareTo(const NewQuestData& other) const;
};

}  // namespace Orvale
