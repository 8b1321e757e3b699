#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Despite the word "new" in their names, these are older tables: of daily quests, and of quests for a battle
// pass. The game has no files for them.

struct NewQuestRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int questType = 0;
    int descId = 0;
    int objId = 0;     // what is counted; -1: anything
    int objName = 0;   // the text id for the name of what is counted
    int counter = 0;   // the objective, such as 100 for 100 kills
    int rate = 0;      // the weight: a quest with twice the rate is chosen twice as often; 0: never
    int rewardId = 0;  // unused, like `rewardAmount`
    int rewardAmount = 0;
    std::string questId;  // as in DailyQuestRecord
};

class ConfigQuestNew : public VAzaveziru::GConfigDataTable<NewQuestRecord> {
public:
    ConfigQuestNew() : GConfigDataTable("ConfigDailyQuestNew") {}  // another name, only for the log

    NewQuestRecord* GetQuest(int id) const { return FindRecordByIndex("id", id); }
    NewQuestRecord* GetQuestByType(int type) const;
    int CountAvailableQuest() const;  // the quests with a rate above 0

    // Chooses `num` different quests at random, or fewer if not so many have a rate above 0. If the table has
    // only `num` quests or fewer, the result is all of them, even those with a rate of 0.
    std::vector<NewQuestRecord*> GetRandomQuest(int num) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// Fields with the same names mean the same as in NewQuestRecord.
struct BattlePassQuestRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int week = 0;  // the number of the week that has this quest
    int pass = 0;  // unused
    int questType = 0;
    int descId = 0;
    int objId = 0;
    int objName = 0;
    int counter = 0;
    int rate = 0;
    int rewardId = 0;
    int rewardAmount = 0;
    int skipQuestCard = 0;  // how many cards the player pays to skip the quest
};

class ConfigBattlePassQuest : public VAzaveziru::GConfigDataTable<BattlePassQuestRecord> {
public:
    BattlePassQuestRecord* GetQuest(int id) const { return FindRecordByIndex("id", id); }
    BattlePassQuestRecord* GetQuestByType(int type) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
