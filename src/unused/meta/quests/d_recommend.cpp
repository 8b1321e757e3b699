/*
 * Suggests a quest, picked by chance, in a bar. ShowSoon waits and then chooses between daily and
 * main quests; a Refresh method writes the labels, and ShowKind remembers the kind and shows the
 * bar. A static initialiser points showQuestSuggestion at ShowSoon, so the routine can be started
 * through that pointer.
 */
#include "unused/meta/quests/d_recommend.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "engine/core/random.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_text.h"
#include "ui/screens/map/quest_suggestion.h"

namespace Orvale {

DESCRIBE(DRecommend, group, lbTitle, lbDes, HideRecommend, ShowEventRecommend)

[[maybe_unused]] static const bool suggestsQuests = (showQuestSuggestion = &DRecommend::ShowSoon, true);

void DRecommend::OnCreate() { LoadingManager::LoadingSceneStart().Add(this, &DRecommend::OnLoad); }
void DRecommend::OnDestroy() { LoadingManager::LoadingSceneStart().Remove(this, &DRecommend::OnLoad); }

void DRecommend::OnLoad() {
    // Hides the bar but keeps currentrecommend, as HideRecommend touches only the group.
    if (GameHub::instance()->curSceneID != SceneID::Map) HideRecommend();
}

engine::Routine<> DRecommend::ShowSoon() {
    constexpr float kDelay = 1.5f;
    co_await engine::Seconds(kDelay);
    const DailyQuestManager& quests = *GameHub::instance()->dailyQuestManager;
    // The count is taken after the wait, so quests finished meanwhile are included. Daily quests
    // are suggested until enough are finished to claim the gold, and main quests from then on.
    if (quests.CountFinishedQuest() < quests.NUM_QUEST_TO_CLAIM_GOLD())
        instance()->ShowDailyRecommend(quests.GetIncompleteQuest());
    else
        instance()->ShowMainReCommend(GameHub::instance()->userData->mainQuestDisplay);
}

void DRecommend::ShowKind(RecommendTask kind) {
    // Stored even when there is no group, and OnSceneStart applies it again.
    currentrecommend = kind;
    if (group) group->SetActive(kind != RecommendTask::None);
}

void DRecommend::HideRecommend() {
    if (group) group->SetActive(false);
}

void DRecommend::ShowDailyRecommend(const std::vector<DailyQuestData>& quests) {
    RefreshDailyQuest(quests);
    ShowKind(RecommendTask::Daily_Quest);
}

void DRecommend::ShowMainReCommend(const std::vector<int>& questIds) {
    RefreshMainQuest(questIds);
    ShowKind(RecommendTask::Main_Quest);
}

void DRecommend::RefreshDailyQuest(const std::vector<DailyQuestData>& quests) {
    // There is nothing to pick from an empty list, so the labels keep their text.
    if (quests.empty()) return;
    // The upper bound is the size itself and must be left out of the draw: three quests give
    // places 0 to 2.
    const DailyQuestData& quest = quests[engine::Random::Range(0, static_cast<int>(quests.size()))];
    lbTitle->SetText("Daily quest:");
    lbDes->SetText(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, true) +
                   QuestProgressText(quest.curCounter, quest.counterObjective));
}

void DRecommend::RefreshMainQuest(const std::vector<int>& questIds) {
    const int place =
        engine::Random::Range(0, static_cast<int>(GameHub::instance()->userData->mainQuestDisplay.size()));
    // The place was drawn over the user's own list, so it is checked against the list passed in
    // before it is used as an index.
    if (place >= std::ssize(questIds)) return;
    const QuestRecord* record = ConfigManager::instance()->configQuest()->GetQuest(questIds[place]);
    const MainQuestData* quest = QuestManager::GetQuestData(questIds[place]);
    // The record supplies the wording and the quest data the counters; without both, the labels
    // stay as they were.
    if (!record || !quest) return;
    lbTitle->SetText("Main:");
    lbDes->SetText(QuestText(record->descId, quest->GetGoalCounter(), record->idObjectName) +
                   QuestProgressText(quest->GetCounter(), quest->GetGoalCounter()));
}

}  // namespace Orvale
