#pragma once

#include "config/config_data_table.h"

// The season pass that daily quests feed; its tiers are a ConfigRaidPass.
namespace Orvale {

struct ConfigQuestPassEXPRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string questId;  // of a daily quest, or "Total"
    int dailyQuest_EXP = 0;
};

// The experience that daily quests bring.
class ConfigQuestPassEXP : public VAzaveziru::GConfigDataTable<ConfigQuestPassEXPRecord> {
public:
    ConfigQuestPassEXPRecord* GetRecordByQuestId(std::string_view questId) const;  // else one of usual worth
    ConfigQuestPassEXPRecord* GetRecordByQuestEXP(int questEXP) const;             // else the first
    ConfigQuestPassEXPRecord* GetTotalQuestEXP() const;
    ConfigQuestPassEXPRecord* GetLastRecord() const { return isEmpty() ? nullptr : records.back(); }

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

struct QuestPassGunSkinRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int season = 0;
    int rewardId = 0;
    int rewardIndex = 0;  // 2: the season's premium skin
    std::string picName;
};

// The gun skins of each season. After the last one they come again.
class ConfigQuestPassGunSkin : public VAzaveziru::GConfigDataTable<QuestPassGunSkinRecord> {
public:
    QuestPassGunSkinRecord* GetConfigById(int id) const;
    QuestPassGunSkinRecord* GetConfig(int season, int rewardId, int rewardIndex) const;
    const std::vector<std::string>& GetAllSkins() const { return allSkins; }
    std::vector<std::string> GetAllSkins(int season) const;  // the premium ones
    int GetMaxSeasonBeforeLoop() const;

private:
    void OnDataLoaded() override;

    std::vector<std::string> allSkins;
};

struct QuestPassLoopGoldConvertRecord {
    DESCRIBED_RECORD()
    int slot = 0;
    int gold = 0;
};

// What is paid for skins that the player has from an earlier season.
class ConfigQuestPassLoopGoldConvert : public VAzaveziru::GConfigDataTable<QuestPassLoopGoldConvertRecord> {
public:
    QuestPassLoopGoldConvertRecord* GetConfig(int slot) const;

private:
    void OnDataLoaded() override { RebuildIndexField("slot"); }
};

struct ConfigPassLoopRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Reward;
    int Value = 0;
    int ItemID = 0;
    std::string Description;
    int rewardLimit = 0;  // how often a season pays it
    int exp = 0;          // for each
};

// What experience beyond the last tier of a pass brings.
class ConfigPassLoopReward : public VAzaveziru::GConfigDataTable<ConfigPassLoopRewardRecord> {
public:
    ConfigPassLoopRewardRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
