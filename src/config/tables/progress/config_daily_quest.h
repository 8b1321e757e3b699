#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DailyQuestRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int questType = 0;  // a DailyQuestType
    std::uint16_t descId = 0;
    int objId = 0;
    int counter = 0;           // the goal
    std::int16_t rate = 0;     // per cent in the file; once loaded, the sum of all rates up to this one
    std::uint8_t useRank = 0;  // 1: `money` and `gold` are multiplied by the player's level
    int money = 0;
    std::int16_t gold = 0;
    int moneyBonus = 0;
    std::int16_t goldBonus = 0;
    std::string questId;  // what the quest pass knows it by

    void PrintDebug() const;
};

// The quests that a day's quests are drawn from. Drawing rolls 1 to 100 and takes the first row whose rate is
// at least that.
class ConfigDailyQuest : public VAzaveziru::GConfigDataTable<DailyQuestRecord> {
public:
    DailyQuestRecord* GetQuest(int position) const { return records.at(position); }
    DailyQuestRecord* GetQuestByType(int type) const;
    DailyQuestRecord* GetQuestByTypeAndCounter(int type, int objectCounter) const;
    int CountAvailableQuest() const;

private:
    void OnDataLoaded() override;
};

struct EventQuestRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int questType = 0;  // an EventQuestType
    int descId = 0;
    int objId = 0;
    int counter = 0;
    std::int16_t rate = 0;
    std::uint8_t useRank = 0;
    int money = 0;
    std::int16_t gold = 0;
    int moneyBonus = 0;
    std::int16_t goldBonus = 0;

    void PrintDebug() const;
};

// The same for events.
class ConfigEventQuest : public VAzaveziru::GConfigDataTable<EventQuestRecord> {
public:
    EventQuestRecord* GetQuest(int position) const { return records.at(position); }
    bool HaveQuestType(int type, int objectid) const;
    int CountAvailableQuest() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
