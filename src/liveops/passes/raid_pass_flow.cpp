#include "liveops/passes/raid_pass_flow.h"

#include <limits>

#include "config/config_manager.h"
#include "config/tables/liveops/config_battle_pass_intro.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "engine/data/settings_store.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_node.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/grey_screen.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(RaidPassFlow)

namespace {

constexpr auto kRaidPassKey = "first_time_unlock_raid_pass";

bool HasUnclaimedFirstRaidTier() {
    const auto& claimed = PassSystem::instance()->RaidPassData().list_ClaimedReward;
    if (claimed.empty()) return false;
    engine::SettingsStore::SetInt(kRaidPassKey, !claimed.front().first);
    return !claimed.front().first;
}

bool IsPassGroupThere() {
    const auto& room = RaidBoss_QZ2_View::Instance;
    return room && room->go_GroupPass && room->go_GroupPass->IsActive();
}

}  // namespace

FirstTimeFlag RaidPassFlow::FirstShow{kRaidPassKey, HasUnclaimedFirstRaidTier};

RaidPassFlow::RaidPassFlow()
    : IconFlow({.least = 4,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::RaidPass,
                .text = 102673,
                .track = "RAID PASS",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

int RaidPassFlow::UnlockValue() const {
    const auto* intro =
        ConfigManager::instance()->configBattlePassIntro()->GetConfigByEventID(EventID::BATTLEPASS_RAIDBOSS);
    return intro ? intro->MissionAppear : std::numeric_limits<int>::max();
}

bool RaidPassFlow::GatesHold() {
    const UserRaidPassData& pass = PassSystem::instance()->RaidPassData();
    const auto& tiers = ConfigManager::instance()->configRaidPass()->records;
    return !tiers.empty() && pass.passTier >= tiers.front()->level && pass.startTimeInTick > 0 &&
           pass.done_CheckDataEvent && !PassSystem::instance()->EventEnded(EventID::BATTLEPASS_RAIDBOSS) &&
           *RaidBossManager_QZ2::IsBundleDownloaded && !RaidBoss_QZ2_View::FirstShow.Get();
}

// The pass has no screen yet in which it could go on.
engine::Routine<> RaidPassFlow::Steps() {
    co_await WaitWorldMap();
    if (!GreyScreen::StandsIn(Popup_RaidPassBannerView::TemplatePath())) {
        co_await engine::Seconds(0.2f);
        GUIManager::instance()->ShowView<Popup_RaidPassBannerView>();
        co_await WaitWorldMap();
    }
    co_await Track(1);
    co_await Say(row.text);
    co_await Track(2);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), true);
    co_await Track(3);
    co_await QuickTutorial::Expect(engine::Until(IsPassGroupThere));
    const auto button = RaidBoss_QZ2_View::Instance->go_GroupPass->GetBelow<engine::Button>(true);
    const auto node = QZ2TutorialNode::On(button->Object());
    co_await QuickTutorial::ShowNode(node, QuickTutorial::AnchorPresets::BottonCenter, 0, 0, false);
    co_await Track(4);
}

}  // namespace Orvale
