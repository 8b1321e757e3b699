#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DailyQuestRecord {
    DESCRIBED_RECORD()
    int index = 0;
    int questType = 0;         // a DailyQuestType
    std::uint16_t descId = 0;  // the text id of the description
    int objId = 0;             // the text id of what is counted, for descriptions that name it; 0: none
    int counter = 0;           // the objective, such as 100 for 100 kills
    std::int16_t rate = 0;  // the probability in per cent; after loading, the sum of all rates up to this one
    // The reward is `moneyBonus` + `money` in cash, and `goldBonus` + `gold` in gold. If `useRank` is 1,
    // `money` and `gold` are multiplied by the player's level.
    std::uint8_t useRank = 0;
    int money = 0;
    std::int16_t gold = 0;
    int moneyBonus = 0;
    std::int16_t goldBonus = 0;
    std::string questId;  // the name of the quest in ConfigQuestPassEXP; empty: no experience for the pass

    void PrintDebug() const;
};

// The quests from which the game chooses the daily quests. There is a table for each difficulty.
class ConfigDailyQuest : public VAzaveziru::GConfigDataTable<DailyQuestRecord> {
public:
    DailyQuestRecord* GetQuest(int position) const { return records.at(position); }  // from 0
    DailyQuestRecord* GetQuestByType(int type) const;  // the first quest of this type
    // `objectCounter` is a value of the column `counter`.
    DailyQuestRecord* GetQuestByTypeAndCounter(int type, int objectCounter) const;
    // The number of rows with a `rate` above 0. As `rate` is a sum after loading, this also counts quests
    // with a rate of 0 in the file, if they stand after a quest with a higher one.
    int CountAvailableQuest() const;

private:
    void OnDataLoaded() override;
};

// The fields mean the same as in DailyQuestRecord.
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

// Quests of an event. The game has no file for this table, and only code in src/unused/ reads it.
class ConfigEventQuest : public VAzaveziru::GConfigDataTable<EventQuestRecord> {
public:
    EventQuestRecord* GetQuest(int position) const { return records.at(position); }
    bool HaveQuestType(int type, int objectid) const;  // `objectid` is a value of the column `objId`
    int CountAvailableQuest() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
