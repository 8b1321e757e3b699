#include "game/records/main_quest_data.h"

#include <algorithm>
#include <array>

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"

namespace Orvale {

namespace {
constexpr int kOnceOnly = -1;      // a value of questLoopDefine
constexpr int kNoCap = -1;         // a value of questMaxCounterDefine
constexpr int kSkullsOfSelf = -1;  // makes ComputeCashRewardValue use questSkull
// The objectives of these quests are 1, 5, 10 and so on. Without an exception for the second round they would
// be 1, 6, 11.
constexpr std::array s_questIdMustBeDescreaseAtFirstLoop{2, 6, 7, 8, 12};
}  // namespace

MainQuestData MainQuestData::LoadQuestFromConfig(int questId) {
    const QuestRecord* record = ConfigManager::instance()->configQuest()->GetQuest(questId);
    if (!record) return {};
    MainQuestData quest{.questId = questId,
                        .questType = static_cast<QuestType>(record->questType),
                        .questObjType = record->idObject,
                        .questSkull = record->skull,
                        .questCounterObjDefine = record->counter(),
                        .questMaxCounterDefine = record->maxObjCounter,
                        .questLoopDefine = record->loop};
    quest.ComputeCashRewardValue(kSkullsOfSelf);
    quest.UpdateGoldSkip();
    return quest;
}

// The saved text has the fields in this order, separated by ";". A missing field is 0.
MainQuestData MainQuestData::FromString(std::string_view text) {
    const auto pieces = engine::Split(text, ";");
    const auto at = [&](std::size_t i) {
        return i < pieces.size() ? engine::ParseInt(pieces[i]).value_or(0) : 0;
    };
    MainQuestData quest{.questId = at(0),
                        .questType = static_cast<QuestType>(at(1)),
                        .questObjType = at(2),
                        .questSkull = at(3),
                        .questCounterObjDefine = at(4),
                        .questMaxCounterDefine = at(5),
                        .questCounter = at(6),
                        .questLoopDefine = at(7),
                        .questLoopCounter = at(8),
                        .questRewardCashValue = at(9),
                        .isReceiveReward = at(10) == 1};
    quest.UpdateGoldSkip();
    return quest;
}

std::string MainQuestData::ToString() const {
    std::string text;
    for (const int value : {questId, static_cast<int>(questType), questObjType, questSkull,
                            questCounterObjDefine, questMaxCounterDefine, questCounter, questLoopDefine,
                            questLoopCounter, questRewardCashValue, int{isReceiveReward}})
        text += std::to_string(value) + ";";
    return text;
}

bool MainQuestData::IsCompleted() const { return questCounter >= questCounterObjDefine; }
bool MainQuestData::IsValidQuest() const { return questLoopCounter < 1 || questLoopDefine != kOnceOnly; }

float MainQuestData::GetDivCounter() const {
    return IsCompleted() ? 1 : static_cast<float>(questCounter) / static_cast<float>(questCounterObjDefine);
}

void MainQuestData::IncreaseObjCounter(int more) { questCounter += more; }
void MainQuestData::MarkCompleted() { questCounter = questCounterObjDefine; }

void MainQuestData::SetQuestLoop(int loops) {
    questLoopCounter = loops;
    ComputeNewObjCounter();
}

void MainQuestData::IncreaseQuestLoop() { SetQuestLoop(questLoopCounter + 1); }

void MainQuestData::LevelUpQuest() {
    isReceiveReward = false;
    questCounter = 0;
    IncreaseQuestLoop();
}

int MainQuestData::CashForSkulls(int skulls) {
    const auto* level = ConfigManager::instance()->configQuestMission()->GetMissionRecord(
        DSystem::instance()->levelQuestMission());
    if (!level) return 0;
    const float cashPerSkull = static_cast<float>(level->totalReward) / level->numberOfSkull;
    return engine::ToInt(cashPerSkull * static_cast<float>(skulls));
}

void MainQuestData::ComputeCashRewardValue(int numberSkull) {
    questRewardCashValue = CashForSkulls(numberSkull == kSkullsOfSelf ? questSkull : numberSkull);
}

// 20 gold, 5 more for each skull, and 10 more for every 5 levels that the player has in the main quests.
int MainQuestData::ComputeGoldSkip() const {
    return questSkull * 5 + DSystem::instance()->levelQuestMission() / 5 * 10 + 20;
}
void MainQuestData::UpdateGoldSkip() { questSkipGold = ComputeGoldSkip(); }

void MainQuestData::ComputeNewObjCounter() {
    if (questLoopDefine == kOnceOnly) return;
    const bool addsOneLess = questLoopCounter == 1 && IsOneOf(questId, s_questIdMustBeDescreaseAtFirstLoop);
    if (questLoopDefine < 0)
        questCounterObjDefine = engine::ToInt(-1.0 * questLoopDefine * questCounterObjDefine);
    else
        questCounterObjDefine += addsOneLess ? questLoopDefine - 1 : questLoopDefine;
    if (questMaxCounterDefine != kNoCap)
        questCounterObjDefine = std::min(questCounterObjDefine, questMaxCounterDefine);
}

}  // namespace Orvale
