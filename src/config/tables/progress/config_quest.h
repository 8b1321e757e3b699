#pragma once

#include <map>

#include "config/config_data_table.h"

namespace Orvale {

struct QuestRecord {
    DESCRIBED_RECORD()
    int questId = 0;
    int descId = 0;     // a text with {0} for the goal and {1} for the object's name
    int questType = 0;  // a QuestType
    int _counter = 0;   // the goal of the first time
    int idObject = 0;   // what is counted, such as a kind of enemy; -1: anything
    int idObjectName = 0;
    int conditionObjId = 0;
    int skull = 0;          // its share of the mission's reward
    int loop = 0;           // how the goal grows each time: -1 never again, -n times n, else plus this
    int maxObjCounter = 0;  // the highest goal; -1: none
    int idBoost = 0;        // a booster that comes with the reward; 0: none
    std::string iconBoost;
    int numBoost = 0;
    int battleSkip = 0;

    int counter() const { return _counter; }
};

// The main quests. Their ids run from 1 without gaps.
class ConfigQuest : public VAzaveziru::GConfigDataTable<QuestRecord> {
public:
    QuestRecord* GetQuest(int questId) const { return FindRecordByIndex("questId", questId); }
    const std::vector<QuestRecord*>& GetAllQuest() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField("questId"); }
};

struct QuestMissionRecord {
    DESCRIBED_RECORD()
    int missionId = 0;  // 0: what each one beyond the table adds
    std::uint8_t numberOfSkull = 0;
    int totalReward = 0;  // cash of all skulls
};

// What main quests pay as the player goes on. The missions have no gaps.
class ConfigQuestMission : public VAzaveziru::GConfigDataTable<QuestMissionRecord> {
public:
    QuestMissionRecord* GetMissionRecord(int missionId);

    QuestMissionRecord* configLoop = nullptr;  // the row of mission 0, which is none of the records
    std::map<int, QuestMissionRecord> dicConfigLoop;

private:
    void OnDataLoaded() override;
};

struct QuestTypeRecord {
    DESCRIBED_RECORD()
    int questType = 0;
    std::string typeName;
    std::string desc;
    int questHintIDString = 0;
};

// Hints on how each type of main quest is done.
class ConfigQuestType : public VAzaveziru::GConfigDataTable<QuestTypeRecord> {
public:
    QuestTypeRecord* GetQuest(int questType) const { return FindRecordByIndex("questType", questType); }

private:
    void OnDataLoaded() override { RebuildIndexField("questType"); }
};

}  // namespace Orvale
