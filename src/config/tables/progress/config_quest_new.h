#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Older tables of daily quests and of the battle pass's quests. No files come with them.

struct NewQuestRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int questType = 0;
    int descId = 0;
    int objId = 0;  // -1: anything
    int objName = 0;
    int counter = 0;
    int rate = 0;  // its weight
    int rewardId = 0;
    int rewardAmount = 0;
    std::string questId;
};

class ConfigQuestNew : public VAzaveziru::GConfigDataTable<NewQuestRecord> {
public:
    ConfigQuestNew() : GConfigDataTable("ConfigDailyQuestNew") {}

    NewQuestRecord* GetQuest(int id) const { return FindRecordByIndex("id", id); }
    NewQuestRecord* GetQuestByType(int type) const;
    int CountAvailableQuest() const;

    // Different ones, by their weights; fewer when the others have none.
    std::vector<NewQuestRecord*> GetRandomQuest(int num) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct BattlePassQuestRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int week = 0;
    int pass = 0;
    int questType = 0;
    int descId = 0;
    int objId = 0;  // -1: anything
    int objName = 0;
    int counter = 0;
    int rate = 0;
    int rewardId = 0;
    int rewardAmount = 0;
    int skipQuestCard = 0;
};

class ConfigBattlePassQuest : public VAzaveziru::GConfigDataTable<BattlePassQuestRecord> {
public:
    BattlePassQuestRecord* GetQuest(int id) const { return FindRecordByIndex("id", id); }
    BattlePassQuestRecord* GetQuestByType(int type) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
