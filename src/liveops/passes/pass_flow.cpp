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

// For the button that claims the first reward.
constexpr Highlight kFirstClaim{.maskSize = {130, 30}, .border = {20, 20}, .handPosition = {0, -10}};

// The rewards on the pass's screen, or null while that screen is not open or not filled yet.
engine::Ref<PassTrack> OpenTrack() {
    const auto screen = GUIManager::instance()->GetCurrentView();
    const auto track = screen ? screen->Object().GetBelow<PassTrack>() : nullptr;
    return track && track->rewards.Count() > 0 ? track : nullptr;
}

constexpr float kUsualHand = 0;  // gives the guide's hand its usual width or height

}  // namespace

int PassFlow::UnlockValue() const {
    const auto* intro = ConfigManager::instance()->configBattlePassIntro()->GetConfigByEventID(pass);
    constexpr int kNever = std::numeric_limits<int>::max();
    return intro ? intro->MissionAppear : kNever;
}

bool PassFlow::GuessFirstTime(EventID pass, const char* key) {
    bool isClaimed = false;  // the free reward of the first tier or floor
    if (const UserPassData* season = PassSystem::instance()->GetUserPassData(pass)) {
        if (season->list_ClaimedReward.empty()) return false;  // the table has no rewards
        isClaimed = season->list_ClaimedReward.front().Item1;
    } else {  // the tower pass, which has no seasons
        const auto& floors = TowerPassController::instance()->ClaimedRewards();
        if (floors.empty()) return false;
        isClaimed = floors.front().Item1;
    }
    engine::SettingsStore::SetInt(key, !isClaimed);
    return !isClaimed;
}

// Track reports each finished step to analytics. Expect ends the introduction if the screen doesn't open
// within 10 seconds.
Routine<> PassFlow::LeadFromMap(const engine::TypeInfo* banner,
                                engine::Ref<engine::SceneObject> (*passButton)()) {
    constexpr float kPauseBeforeBanner = 0.2f;  // seconds
    constexpr bool kMovesMapToIcon = true;
    co_await WaitWorldMap();
    co_await engine::Seconds(kPauseBeforeBanner);
    GUIManager::instance()->ShowView(*banner);
    co_await WaitWorldMap();  // until the player has closed the banner
    co_await Track(1);
    co_await Say(row.text);
    co_await Track(2);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), kMovesMapToIcon);
    co_await Track(3);
    co_await QuickTutorial::Expect(engine::Until([=] { return passButton() && passButton()->IsActive(); }));
    co_await PointAtButton(*passButton());
    co_await Track(4);
    co_await ShowFirstReward(5);
}

Routine<> PassFlow::PointAtButton(engine::SceneObject& group, const Highlight& highlight) const {
    const auto button = group.GetBelow<engine::Button>(/*withInactive=*/true);
    const auto node = QZ2TutorialNode::On(button->Object(), highlight);
    // BottonCenter puts the hand below the button.
    return QuickTutorial::ShowNode(node, QuickTutorial::AnchorPresets::BottonCenter, kUsualHand, kUsualHand,
                                   /*onWorldMap=*/false);
}

// The player has just tapped the pass's button. When its screen is open, the list scrolls from the last
// reward to the first one. Then the hand points at the first reward's claim button until the player taps it.
// Block keeps him from tapping too early.
Routine<> PassFlow::ShowFirstReward(int step) const {
    constexpr float kBlockWhileOpening = 1.5f, kPauseBeforeRolling = 0.75f;  // seconds
    constexpr float kBlockWhileRolling = 0.5f;  // seconds; renewed in each frame, so input returns soon after
    Block(kBlockWhileOpening);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(OpenTrack()); }));
    const auto track = OpenTrack();
    co_await engine::Seconds(kPauseBeforeRolling);
    if (track) track->scrollTutorial->SetScrollTutorial();  // starts to roll
    while (track && track->scrollTutorial->Moving) {
        Block(kBlockWhileRolling);
        co_await engine::NextFrame();
    }
    if (track) {
        const QuickTutorial::ScrollLock lock(track->scrollView);
        // The first reward of the first row is the free reward of the first tier.
        const auto claim = QZ2TutorialNode::On(track->rewards[0].rewards[0]->BtnClaim->Object(), kFirstClaim);
        co_await QuickTutorial::ShowNode(claim, QuickTutorial::AnchorPresets::BottonCenter, kUsualHand,
                                         kUsualHand, /*onWorldMap=*/false);
    }
    co_await Track(step);
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();  // the hand points at the way back to the map
}

}  // namespace Orvale
