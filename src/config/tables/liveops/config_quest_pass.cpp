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
constexpr int kUsualQuestExp = 120;
}

ConfigQuestPassEXPRecord* ConfigQuestPassEXP::GetRecordByQuestId(std::string_view questId) const {
    auto* quest = FindFirst([&](const auto& row) { return row.questId == questId; });
    return quest ? quest : FindFirst([](const auto& row) { return row.dailyQuest_EXP == kUsualQuestExp; });
}

ConfigQuestPassEXPRecord* ConfigQuestPassEXP::GetRecordByQuestEXP(int questEXP) const {
    auto* quest = FindFirst([&](const auto& row) { return row.dailyQuest_EXP == questEXP; });
    return quest || isEmpty() ? quest : records.front();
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
    std::vector<std::string> skins;
    for (const QuestPassGunSkinRecord* skin : records)
        if (skin->season == season && skin->rewardIndex == 2) skins.push_back(skin->picName);
    return skins;
}

int ConfigQuestPassGunSkin::GetMaxSeasonBeforeLoop() const {
    int last = 0;
    for (const QuestPassGunSkinRecord* skin : records) last = std::max(last, skin->season);
    return last;
}

// ---- After the last season and the last tier

QuestPassLoopGoldConvertRecord* ConfigQuestPassLoopGoldConvert::GetConfig(int slot) const {
    return FindFirst([&](const auto& row) { return row.slot == slot; });
}

ConfigPassLoopRewardRecord* ConfigPassLoopReward::GetConfigById(int id) const {
    return FindFirst([&](const auto& row) { return row.ID == id; });
}

}  // namespace Orvale
