/*
 * Introduces the quest pass on the daily quest panel, once a season is known to run. Check asks
 * PassSystem for the season at intervals, the callback sets isFetched, and GatesHold lets the
 * guide through when server time is there too. Steps then waits for the panel, speaks, points at
 * the pass's button and hands on to ShowFirstReward for step 4.
 */
#include "ui/screens/map/flows/quest_pass_flow.h"

#include "engine/core/time.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "meta/quests/daily_quest_panel.h"
#include "ui/guide/quick_tutorial.h"

namespace Orvale {

DESCRIBE(QuestPassFlow)

namespace {

constexpr EventID kQuestSeason = EventID::BATTLEPASS_DAILY;
constexpr auto kQuestPassKey = "first_time_unlock_quest_pass";
constexpr float kSecondsBetweenFetches = 0.5f;

}  // namespace

// The lambda puts off the guess; a direct call here would run during static initialization.
FirstTimeFlag QuestPassFlow::FirstShow{kQuestPassKey,
                                       [] { return GuessFirstTime(kQuestSeason, kQuestPassKey); }};

QuestPassFlow::QuestPassFlow()
    : PassFlow(kQuestSeason,
               {.least = 4,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::QuestPass,
                .text = 102672,  // what the guide says
                .track = "QUEST PASS",
                .highlight = {.maskSize = {130, 30}, .border = {80, 80}, .handPosition = {0, -40}}}) {}

void QuestPassFlow::Check() {
    if (!isFetched && FirstShow.Get()) {
        timeFetch += engine::Time::UnscaledDelta();
        // At 0.2 seconds a frame the third frame passes the limit, with 0.6. The reset spaces out
        // the requests, which go on until isFetched is set.
        if (timeFetch > kSecondsBetweenFetches) {
            timeFetch = 0;
            PassSystem::instance()->HasPassEvent(kQuestSeason, [flow = engine::Ref(this)] {
                if (flow) flow->isFetched = true;
            });
        }
    }
    IconFlow::Check();
}

bool QuestPassFlow::CheckCurViewDailyQuest() {
    return DailyQuestPanel::Instance && DailyQuestPanel::Instance->showing;
}

bool QuestPassFlow::GatesHold() { return isFetched && ServerConfigManager::instance()->HaveServerTime; }

engine::Routine<> QuestPassFlow::Steps() {
    co_await QuickTutorial::Expect(engine::Until(CheckCurViewDailyQuest));
    co_await Track(1);  // tells analytics that this step is done
    co_await Say(row.text);
    co_await Track(2);
    if (!CheckCurViewDailyQuest()) co_return;  // the player has closed the screen
    co_await PointAtButton(*DailyQuestPanel::Instance->groupQuestPass, row.highlight);
    co_await Track(3);
    co_await ShowFirstReward(/*step=*/4);
}

}  // namespace Orvale
