/*
 * Runs the map icon of the daily quests and the guide that leads to the first of them. The
 * constructor gives IconFlow the unlock rule, text and highlight. RunTutorial changes and saves
 * the quest data before IconFlow::RunTutorial starts the guide, and WaitShowDailyQuest later picks
 * the button from what the panel then shows. OnFrame keeps the icon's countdown, which rests on
 * the server's clock.
 */
#include "ui/screens/map/flows/quest_flow.h"

#include <algorithm>

#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_panel.h"
#include "terms/quest_type.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale {

DESCRIBE(QuestFlow)

QuestFlow::QuestFlow()
    : IconFlow({.unlock = "Quest",
                .measure = Measure::HighestWon,  // the highest mission that the player has won
                .least = 4,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Quest,
                .text = 101806,  // what the guide says
                .track = "QUEST",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

void QuestFlow::OnFrame() {
    auto& user = *DSystem::instance()->userData;
    const ServerConfigManager& clock = *ServerConfigManager::instance();
    const bool isDone = (user.dailyQuestClaimedBigReward() || user.dailyQuestClaimedBigRewardX2()) &&
                        !EventShortTimeController::IsInSpecialSpace();
    Point()->goNoServerTime->SetActive(isDone && !clock.HaveServerTime);
    if (!isDone) return Point()->ShowReadOut("");
    // The rest of the day is a full day less the time of day: at 21:30:00 this leaves 02:30:00.
    // Without server time the result is not shown, and dashes take its place.
    const engine::TimeSpan left = engine::TimeSpan(engine::TimeSpan::kDay) - clock.Now().TimeOfDay();
    Point()->ShowReadOut(clock.HaveServerTime ? left.ToText("hh\\:mm\\:ss") : "--:--:--");
}

// Finishes the quest "Play 1 mission", if it is among today's quests.
void QuestFlow::RunTutorial() {
    DSystem& game = *DSystem::instance();
    auto& quests = game.userData->dailyQuestData();
    const auto first = std::ranges::find_if(quests, [](const DailyQuestData& quest) {
        return quest.questType == DailyQuestType::PlayMission && quest.counterObjective == 1;
    });
    // Only a NEW quest is changed, so one that is already further on is not set back to DONE. The
    // test for end() comes first because today's quests may hold no match.
    if (first != quests.end() && first->status == DailyQuestStatus::NEW) {
        first->status = DailyQuestStatus::DONE;
        first->curCounter = first->counterObjective;
        game.SaveDailyQuestLocal();
    }
    IconFlow::RunTutorial();
}

engine::Routine<> QuestFlow::MoreSteps() {
    co_await WaitShowDailyQuest();
    co_await Track(3);  // tells analytics that this step is done
}

engine::Routine<> QuestFlow::WaitShowDailyQuest() {
    co_await QuickTutorial::Expect(engine::Until(QuestPassFlow::CheckCurViewDailyQuest));
    const DailyQuestUI& first = DailyQuestPanel::Instance->listDailyQuestItem[0];
    // A finished quest shows "Claim". Other quests show a button that leads to the task.
    const auto button = first.btnClaim->Object().IsActiveSelf() ? first.btnClaim : first.btnGo;
    const auto node = QZ2TutorialNode::On(
        button->Object(), {.maskSize = {130, 30}, .border = {30, 30}, .handPosition = {0, 25}});
    // Holds the list still until the routine ends, so that the button cannot scroll out from under
    // the highlight.
    const QuickTutorial::ScrollLock lock(DailyQuestPanel::Instance->TaskGrid);
    co_await QuickTutorial::ShowNode(node, /*onWorldMap=*/false);
}

}  // namespace Orvale
