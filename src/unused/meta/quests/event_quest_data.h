#pragma once

#include <optional>

#include "engine/core/describe.h"
#include "terms/quest_type.h"

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

struct EventQuestRecord;

DESCRIBED_ENUM(EventQuestDifficulty, int, DEFAULT = 0, EASY = 1, NORMAL = 2, HARD = 3, TOTAL = 4)
DESCRIBED_ENUM(EventQuestStatus, int, NEW = 0, DONE = 1, CLAIMED = 2)

// A quest of the older event panel, GuiEventTaskEvent.
struct EventQuestData {
    DESCRIBED_RECORD()
    EventQuestType questType = EventQuestType::HeadshotEventZombies;
    int descriptionId = 0, objectId = 0;
    int counterObjective = 0, curCounter = 0, oldCounter = 0;
    int rewardMoney = 0, rewardGold = 0;
    EventQuestDifficulty difficulty = EventQuestDifficulty::DEFAULT;
    EventQuestStatus status = EventQuestStatus::NEW;

    static EventQuestData createEventQuestData(const DataNetworkTransfer::UserData& user,
                                               EventQuestDifficulty difficulty,
                                               const EventQuestRecord& record);
    static std::optional<EventQuestData> createEventQuestData(const DataNetworkTransfer::UserData& user,
                                                              EventQuestDifficulty difficulty, int index);
    void UpdateQuest(const EventQuestRecord& record);  // only from a row of its own type and object
    bool checkEventQuestData(int index);               // takes that row's goal; false without one
    int CompareTo(const EventQuestData& other) const;
    void PrintDebug() const;
};

}  // namespace Orvale
