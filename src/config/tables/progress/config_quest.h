#pragma once

#include <map>

#include "config/config_data_table.h"

namespace Orvale {

// A quest has several rounds, each with a higher objective.
struct QuestRecord {
    DESCRIBED_RECORD()
    int questId = 0;
    int descId = 0;  // the text id of the description: {0} is the objective, {1} the name of what is counted
    int questType = 0;       // a QuestType
    int _counter = 0;        // the objective of the first round
    int idObject = 0;        // what is counted, such as a kind of enemy; -1: anything
    int idObjectName = 0;    // the text id for the name of what is counted; 0: none
    int conditionObjId = 0;  // unused
    int skull = 0;           // the reward in skulls; ConfigQuestMission says how much cash a skull is worth
    // How the objective grows with each round: a positive number is added, and -3 multiplies by 3. With -1,
    // the quest has only one round.
    int loop = 0;
    int maxObjCounter = 0;  // the highest objective; -1: no limit
    // A booster that comes with the reward, its picture and the amount. Only code in src/unused/ pays it.
    int idBoost = 0;
    std::string iconBoost;
    int numBoost = 0;
    int battleSkip = 0;  // unused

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
    int missionId = 0;               // from 1; the row of 0 says how much each level after the last row adds
    std::uint8_t numberOfSkull = 0;  // one skull is worth `totalReward` / `numberOfSkull` in cash
    int totalReward = 0;             // cash
};

// How much cash the skulls of the main quests are worth. It depends on the player's level in these quests
// (DSystem::levelQuestMission), which this table calls a mission. The file must not leave out a missionId.
class ConfigQuestMission : public VAzaveziru::GConfigDataTable<QuestMissionRecord> {
public:
    QuestMissionRecord* GetMissionRecord(int missionId);  // also after the last row

    QuestMissionRecord* configLoop = nullptr;  // the row of 0, which `records` doesn't contain
    // By missionId: the rows that GetMissionRecord has created for levels after the last row.
    std::map<int, QuestMissionRecord> dicConfigLoop;

private:
    void OnDataLoaded() override;
};

struct QuestTypeRecord {
    DESCRIBED_RECORD()
    int questType = 0;
    std::string typeName;
    std::string desc;
    int questHintIDString = 0;  // the text id of the hint
};

// Hints on what to do for each type of main quest. No code reads this table at present.
class ConfigQuestType : public VAzaveziru::GConfigDataTable<QuestTypeRecord> {
public:
    QuestTypeRecord* GetQuest(int questType) const { return FindRecordByIndex("questType", questType); }

private:
    void OnDataLoaded() override { RebuildIndexField("questType"); }
};

}  // namespace Orvale
