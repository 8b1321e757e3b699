/*
 * Introduces the daily quests from their map icon, and the quest pass from inside the quest panel.
 * Both flows give IconFlow their settings in the constructor and override the parts that differ.
 * QuestFlow finishes a one-mission quest before its guide starts, so that the guide can end on a
 * claim. QuestPassFlow polls PassSystem from Check, and its GatesHold stays false until an answer
 * has set isFetched and server time is known. Both wait for AreQuestsShown before they use the
 * panel.
 */
#include "ui/screens/map/flows/quest_flows.h"

#include <limits>

#include "config/config_manager.h"
#include "config/tables/liveops/config_battle_pass_intro.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "meta/quests/daily_quest_panel.h"
#include "shop/server_config_manager.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_node.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(QuestFlow)
DESCRIBE(QuestPassFlow)

namespace {

constexpr auto kQuestPassKey = "first_time_unlock_quest_pass";
constexpr float kSecondsBetweenFetches = 0.5f;

bool AreQuestsShown() { return DailyQuestPanel::Instance && DailyQuestPanel::Instance->showing; }

// Serves as the fallback of QuestPassFlow::FirstShow. An empty list gives false and writes
// nothing. Otherwise the answer is also stored under the pass's key: 1 while the first entry is
// unclaimed, 0 once it is claimed.
bool HasUnclaimedFirstTier() {
    const auto& claimed = PassSystem::instance()->DailyPassData().list_ClaimedReward;
    if (claimed.empty()) return false;
    engine::SettingsStore::SetInt(kQuestPassKey, !claimed.front().first);
    return !claimed.front().first;
}

}  // namespace

// ---- The quests

QuestFlow::QuestFlow()
    : IconFlow({.unlock = "Quest",
                .measure = Measure::HighestWon,
                .least = 4,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Quest,
                .text = 101806,
                .track = "QUEST",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

void QuestFlow::OnFrame() {
    auto& user = *DSystem::instance()->userData;
    const ServerConfigManager& clock = *ServerConfigManager::instance();
    const bool isDone = (user.dailyQuestClaimedBigReward() || user.dailyQuestClaimedBigRewardX2()) &&
                        !EventShortTimeController::IsInSpecialSpace();
    Point()->goNoServerTime->SetActive(isDone && !clock.HaveServerTime);
    if (!isDone) return Point()->ShowReadOut("");
    // At 23:15:00 the icon reads 00:45:00. No date is needed, since only the time of day counts.
    const engine::TimeSpan left = engine::TimeSpan(engine::TimeSpan::kDay) - clock.Now().TimeOfDay();
    Point()->ShowReadOut(clock.HaveServerTime ? left.ToText("hh\\:mm\\:ss") : "--:--:--");
}

void QuestFlow::RunTutorial() {
    DSystem& game = *DSystem::instance();
    for (DailyQuestData& quest : game.userData->dailyQuestData()) {
        // A quest that asks for 3 missions is passed over, and so is one that is no longer NEW.
        // The loop does not stop at a match, so each matching quest is finished and saved.
        if (quest.questType != DailyQuestType::PlayMission || quest.counterObjective != 1 ||
            quest.status != DailyQuestStatus::NEW)
            continue;
        quest.status = DailyQuestStatus::DONE;
        quest.curCounter = quest.counterObjective;
        game.SaveDailyQuestLocal();
    }
    IconFlow::RunTutorial();
}

Routine<> QuestFlow::MoreSteps() {
    co_await QuickTutorial::Expect(engine::Until([] { return AreQuestsShown(); }));
    const DailyQuestUI& first = DailyQuestPanel::Instance->listDailyQuestItem[0];
    const auto button = first.btnClaim->Object().IsActiveSelf() ? first.btnClaim : first.btnGo;
    const auto node = QZ2TutorialNode::On(
        button->Object(), {.maskSize = {130, 30}, .border = {30, 30}, .handPosition = {0, 25}});
    const QuickTutorial::ScrollLock lock(DailyQuestPanel::Instance->TaskGrid);
    co_await QuickTutorial::ShowNode(node, false);
    co_await Track(3);
}

// ---- The pass

FirstTimeFlag QuestPassFlow::FirstShow{kQuestPassKey, HasUnclaimedFirstTier};

QuestPassFlow::QuestPassFlow()
    : IconFlow({.least = 4,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::QuestPass,
                .text = 102672,
                .track = "QUEST PASS",
                .highlight = {.maskSize = {130, 30}, .border = {80, 80}, .handPosition = {0, -40}}}) {}

int QuestPassFlow::UnlockValue() const {
    const auto* intro =
        ConfigManager::instance()->configBattlePassIntro()->GetConfigByEventID(EventID::BATTLEPASS_DAILY);
    // Without an intro record the threshold is the largest int, which no mission count reaches in
    // practice.
    return intro ? intro->MissionAppear : std::numeric_limits<int>::max();
}

void QuestPassFlow::Check() {
    // The delta is added inside the condition, so time gathers only while the first two tests
    // hold. With frames of 0.2 seconds the third one reaches 0.6 and sends a request, and the
    // count restarts at 0. Unscaled time keeps this going when the time scale is zero.
    if (!isFetched && FirstShow.Get() &&
        (timeFetch += engine::Time::UnscaledDelta()) > kSecondsBetweenFetches) {
        timeFetch = 0;
        // The answer may come after this flow is gone, so the callback holds a Ref and tests it
        // before use.
        PassSystem::instance()->HasPassEvent(EventID::BATTLEPASS_DAILY, [flow = engine::Ref(this)] {
            if (flow) flow->isFetched = true;
        });
    }
    IconFlow::Check();
}

bool QuestPassFlow::IsOnItsScreen() const { return AreQuestsShown(); }
bool QuestPassFlow::GatesHold() { return isFetched && ServerConfigManager::instance()->HaveServerTime; }

// The pass has no screen yet in which it could go on.
Routine<> QuestPassFlow::Steps() {
    co_await QuickTutorial::Expect(engine::Until([] { return AreQuestsShown(); }));
    co_await Track(1);
    co_await Say(row.text);
    co_await Track(2);
    const auto button = DailyQuestPanel::Instance->groupQuestPass->GetBelow<engine::Button>(true);
    const auto node = QZ2TutorialNode::On(button->Object(), row.highlight);
    co_await QuickTutorial::ShowNode(node, QuickTutorial::AnchorPresets::BottonCenter, 0, 0, false);
    co_await Track(3);
}

}  // namespace Orvale
