#include "liveops/passes/pass_flow.h"

#include <limits>

#include "config/config_manager.h"
#include "config/tables/liveops/config_battle_pass_intro.h"
#include "engine/data/settings_store.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/screens/pass_track.h"
#include "liveops/passes/tower_pass_controller.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/parts/introductory_scroll.h"
#include "ui/top_persistent_hud.h"
#include "ui/view.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(PassFlow)

namespace {

constexpr Highlight kFirstClaim{.maskSize = {130, 30}, .border = {20, 20}, .handPosition = {0, -10}};

engine::Ref<PassTrack> OpenTrack() {
    const auto screen = GUIManager::instance()->GetCurrentView();
    const auto track = screen ? screen->Object().GetBelow<PassTrack>() : nullptr;
    return track && track->rewards.Count() > 0 ? track : nullptr;
}

}  // namespace

int PassFlow::UnlockValue() const {
    const auto* intro = ConfigManager::instance()->configBattlePassIntro()->GetConfigByEventID(pass);
    return intro ? intro->MissionAppear : std::numeric_limits<int>::max();
}

bool PassFlow::GuessFirstTime(EventID pass, const char* key) {
    bool isClaimed = false;
    if (const UserPassData* season = PassSystem::instance()->GetUserPassData(pass)) {
        if (season->list_ClaimedReward.empty()) return false;
        isClaimed = season->list_ClaimedReward.front().Item1;
    } else {
        const auto& floors = TowerPassController::instance()->ClaimedRewards();
        if (floors.empty()) return false;
        isClaimed = floors.front().Item1;
    }
    engine::SettingsStore::SetInt(key, !isClaimed);
    return !isClaimed;
}

Routine<> PassFlow::LeadFromMap(const engine::TypeInfo* banner,
                                engine::Ref<engine::SceneObject> (*passButton)()) {
    co_await WaitWorldMap();
    co_await engine::Seconds(0.2f);
    GUIManager::instance()->ShowView(*banner);
    co_await WaitWorldMap();
    co_await Track(1);
    co_await Say(row.text);
    co_await Track(2);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), true);
    co_await Track(3);
    co_await QuickTutorial::Expect(engine::Until([=] { return passButton() && passButton()->IsActive(); }));
    co_await PointAtButton(*passButton());
    co_await Track(4);
    co_await ShowFirstReward(5);
}

Routine<> PassFlow::PointAtButton(engine::SceneObject& group, const Highlight& highlight) const {
    const auto node = QZ2TutorialNode::On(group.GetBelow<engine::Button>(true)->Object(), highlight);
    return QuickTutorial::ShowNode(node, QuickTutorial::AnchorPresets::BottonCenter, 0, 0, false);
}

Routine<> PassFlow::ShowFirstReward(int step) const {
    Block(1.5f);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(OpenTrack()); }));
    const auto track = OpenTrack();
    co_await engine::Seconds(0.75f);
    if (track) track->scrollTutorial->SetScrollTutorial();
    while (track && track->scrollTutorial->Moving) {
        Block(0.5f);
        co_await engine::NextFrame();
    }
    if (track) {
        const QuickTutorial::ScrollLock still(track->scrollView);
        const auto claim = QZ2TutorialNode::On(track->rewards[0].rewards[0]->BtnClaim->Object(), kFirstClaim);
        co_await QuickTutorial::ShowNode(claim, QuickTutorial::AnchorPresets::BottonCenter, 0, 0, false);
    }
    co_await Track(step);
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();
}

}  // namespace Orvale
