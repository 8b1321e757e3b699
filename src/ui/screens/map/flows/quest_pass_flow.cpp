#include "ui/screens/map/flows/quest_pass_flow.h"

#include <limits>

#include "config/config_manager.h"
#include "config/tables/liveops/config_battle_pass_intro.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "liveops/passes/pass_system.h"
#include "meta/quests/daily_quest_panel.h"
#include "shop/server_config_manager.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(QuestPassFlow)

namespace {

constexpr auto kQuestPassKey = "first_time_unlock_quest_pass";
constexpr float kSecondsBetweenFetches = 0.5f;

bool HasUnclaimedFirstTier() {
    const auto& claimed = PassSystem::instance()->DailyPassData().list_ClaimedReward;
    if (claimed.empty()) return false;
    engine::SettingsStore::SetInt(kQuestPassKey, !claimed.front().first);
    return !claimed.front().first;
}

}  // namespace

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
    return intro ? intro->MissionAppear : std::numeric_limits<int>::max();
}

void QuestPassFlow::Check() {
    if (!isFetched && FirstShow.Get() &&
        (timeFetch += engine::Time::UnscaledDelta()) > kSecondsBetweenFetches) {
        timeFetch = 0;
        PassSystem::instance()->HasPassEvent(EventID::BATTLEPASS_DAILY, [flow = engine::Ref(this)] {
            if (flow) flow->isFetched = true;
        });
    }
    IconFlow::Check();
}

bool QuestPassFlow::CheckCurViewDailyQuest() {
    return DailyQuestPanel::Instance && DailyQuestPanel::Instance->showing;
}

bool QuestPassFlow::GatesHold() { return isFetched && ServerConfigManager::instance()->HaveServerTime; }

// The pass has no screen yet in which it could go on.
engine::Routine<> QuestPassFlow::Steps() {
    co_await QuickTutorial::Expect(engine::Until(CheckCurViewDailyQuest));
    co_await Track(1);
    co_await Say(row.text);
    co_await Track(2);
    const auto button = DailyQuestPanel::Instance->groupQuestPass->GetBelow<engine::Button>(true);
    const auto node = QZ2TutorialNode::On(button->Object(), row.highlight);
    co_await QuickTutorial::ShowNode(node, QuickTutorial::AnchorPresets::BottonCenter, 0, 0, false);
    co_await Track(3);
}

}  // namespace Orvale
