#pragma once

#include "config/config_data_table.h"

// The quest pass: a season pass whose experience comes from daily quests. Its tiers are in a table of the
// type ConfigRaidPass, like the tiers of the raid pass.
namespace Orvale {

struct ConfigQuestPassEXPRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string questId;     // a quest (DailyQuestRecord::questId), or "Usual", "Total" or "BigReward"
    int dailyQuest_EXP = 0;  // experience for the quest pass
};

// How much experience daily quests give. "Usual" is for quests without a row of their own. The last row,
// "BigReward", is an extra for finishing all quests of a day.
class ConfigQuestPassEXP : public VAzaveziru::GConfigDataTable<ConfigQuestPassEXPRecord> {
public:
    // If the quest has no row, the result is the row with the usual experience.
    ConfigQuestPassEXPRecord* GetRecordByQuestId(std::string_view questId) const;
    // The first row that gives this much experience. If there is none, the first row of the table.
    ConfigQuestPassEXPRecord* GetRecordByQuestEXP(int questEXP) const;
    // The row "Total": the experience of a day's eight quests and the extra. No code uses it.
    ConfigQuestPassEXPRecord* GetTotalQuestEXP() const;
    // The row "BigReward".
    ConfigQuestPassEXPRecord* GetLastRecord() const { return isEmpty() ? nullptr : records.back(); }

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct QuestPassGunSkinRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int season = 0;
    int rewardId = 0;     // the tier that gives the skin, as an ID of ConfigRaidPass
    int rewardIndex = 0;  // always 2 in the table: the skin is for players who have bought the pass
    std::string picName;  // the skin, for example "AK47_50"
};

// The gun skins of each season of the quest pass. In seasons after the last one of this table, the pass gives
// skins that the player doesn't have yet, or gold.
class ConfigQuestPassGunSkin : public VAzaveziru::GConfigDataTable<QuestPassGunSkinRecord> {
public:
    QuestPassGunSkinRecord* GetConfigById(int id) const;
    QuestPassGunSkinRecord* GetConfig(int season, int rewardId, int rewardIndex) const;
    const std::vector<std::string>& GetAllSkins() const { return allSkins; }  // of all seasons
    // Unlike the function above, only the season's skins for players who have bought the pass.
    std::vector<std::string> GetAllSkins(int season) const;
    int GetMaxSeasonBeforeLoop() const;  // the last season of this table

private:
    void OnDataLoaded() override;

    std::vector<std::string> allSkins;
};

struct QuestPassLoopGoldConvertRecord {
    DESCRIBED_RECORD()
    int slot = 0;  // 1 for the first skin of a season, 2 for the second and so on
    int gold = 0;
};

// After the last season of ConfigQuestPassGunSkin, the player may already have every skin that a slot could
// give him. He gets this gold instead.
class ConfigQuestPassLoopGoldConvert : public VAzaveziru::GConfigDataTable<QuestPassLoopGoldConvertRecord> {
public:
    QuestPassLoopGoldConvertRecord* GetConfig(int slot) const;

private:
    void OnDataLoaded() override { RebuildIndexField("slot"); }
};

struct ConfigPassLoopRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;               // the pass, as an EventID
    std::string Reward;       // the kind of reward, as in ConfigRaidPassRecord
    int Value = 0;            // the amount
    int ItemID = 0;           // which one of this kind, such as the id of a box
    std::string Description;  // unused
    int rewardLimit = 0;      // how often a player can claim the reward in one season
    int exp = 0;              // the experience that each reward costs
};

// After the last tier of a pass, the player gets this reward each time he has collected enough experience.
class ConfigPassLoopReward : public VAzaveziru::GConfigDataTable<ConfigPassLoopRewardRecord> {
public:
    ConfigPassLoopRewardRecord* GetConfigById(int id) const;  // `id` is an EventID

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
