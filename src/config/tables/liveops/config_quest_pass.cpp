#include "config/tables/liveops/config_quest_pass.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(ConfigQuestPassEXPRecord, id, questId, dailyQuest_EXP)
DESCRIBE(QuestPassGunSkinRecord, id, season, rewardId, rewardIndex, picName)
DESCRIBE(QuestPassLoopGoldConvertRecord, slot, gold)
DESCRIBE(ConfigPassLoopRewardRecord, ID, Reward, Value, ItemID, Description, rewardLimit, exp)
CONFIG_TABLE(ConfigQuestPassEXP)
CONFIG_TABLE(ConfigQuestPassGunSkin)
CONFIG_TABLE(ConfigQuestPassLoopGoldConvert)
CONFIG_TABLE(ConfigPassLoopReward)

// ---- Experience

namespace {
constexpr int kUsualQuestExp = 120;  // what most quests give
}

// Most quests have no row and give the usual experience. The row "Usual" is found by its amount, not by its
// name.
ConfigQuestPassEXPRecord* ConfigQuestPassEXP::GetRecordByQuestId(std::string_view questId) const {
    auto* rowOfQuest = FindFirst([&](const auto& row) { return row.questId == questId; });
    if (rowOfQuest) return rowOfQuest;
    return FindFirst([](const auto& row) { return row.dailyQuest_EXP == kUsualQuestExp; });
}

// If no row gives exactly this much, the first row of the table stands in.
ConfigQuestPassEXPRecord* ConfigQuestPassEXP::GetRecordByQuestEXP(int questEXP) const {
    auto* rowOfAmount = FindFirst([&](const auto& row) { return row.dailyQuest_EXP == questEXP; });
    if (rowOfAmount || isEmpty()) return rowOfAmount;
    return records.front();
}

ConfigQuestPassEXPRecord* ConfigQuestPassEXP::GetTotalQuestEXP() const {
    return FindFirst([](const auto& row) { return row.questId == "Total"; });
}

// ---- Skins

void ConfigQuestPassGunSkin::OnDataLoaded() {
    RebuildIndexField("id");
    allSkins.clear();
    for (const QuestPassGunSkinRecord* skin : records) allSkins.push_back(skin->picName);
}

QuestPassGunSkinRecord* ConfigQuestPassGunSkin::GetConfigById(int id) const {
    return FindFirst([&](const auto& skin) { return skin.id == id; });
}

QuestPassGunSkinRecord* ConfigQuestPassGunSkin::GetConfig(int season, int rewardId, int rewardIndex) const {
    return FindFirst([&](const auto& skin) {
        return skin.season == season && skin.rewardId == rewardId && skin.rewardIndex == rewardIndex;
    });
}

std::vector<std::string> ConfigQuestPassGunSkin::GetAllSkins(int season) const {
    constexpr int kPaidTrack = 2;  // the `rewardIndex` of skins for players who have bought the pass
    std::vector<std::string> skins;
    for (const QuestPassGunSkinRecord* skin : records)
        if (skin->season == season && skin->rewardIndex == kPaidTrack) skins.push_back(skin->picName);
    return skins;
}

int ConfigQuestPassGunSkin::GetMaxSeasonBeforeLoop() const {
    int lastSeason = 0;
    for (const QuestPassGunSkinRecord* skin : records) lastSeason = std::max(lastSeason, skin->season);
    return lastSeason;
}

// ---- Rewards after the last season with its own skins, and after the last tier of a pass

QuestPassLoopGoldConvertRecord* ConfigQuestPassLoopGoldConvert::GetConfig(int slot) const {
    return FindFirst([&](const auto& row) { return row.slot == slot; });
}

ConfigPassLoopRewardRecord* ConfigPassLoopReward::GetConfigById(int id) const {
    return FindFirst([&](const auto& row) { return row.ID == id; });
}

}  // namespace Orvale
