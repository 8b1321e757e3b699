#include "ui/screens/map/flows/icon_flow.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "ui/framework/view_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(IconFlow)

namespace {

constexpr engine::Vec2 kMapPlace{-200, 0};  // where the map is moved for an introduction
constexpr float kMapSlideSeconds = 0.5f;
constexpr float kBlockWhileSliding = 0.35f, kBlockAfterDownload = 2.5f;  // seconds without input
constexpr float kPauseAfterDownload = 0.5f;  // seconds between a download and pointing at its icon
// The map must be free for so many frames in a row. A popup that has just been asked for appears only in the
// next frame.
constexpr int kQuietFrames = 3;
// The spotlight for a feature that has to be downloaded: with the progress bar below its icon, and without
// it.
constexpr Highlight kWithDownloadBar{
    .maskSize = {90, 125}, .border = {40, 75}, .maskPosition = {0, 14}, .handPosition = {0, 10}};
constexpr Highlight kDownloaded{.maskSize = {65, 65}, .border = {35, 35}};

// Whether the normal map is open, and neither a popup nor a screen with new guns or skins covers it.
bool IsMapInView() {
    const RewardReceivedManager& rewards = *RewardReceivedManager::instance();
    return GuiManager::instance()->CheckOnWorldMap() && !EventShortTimeController::IsInSpecialSpace() &&
           !PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost) &&
           !rewards.IsShowing && rewards.WeaponIds.empty() && rewards.WeaponSkinIds.empty();
}

}  // namespace

// ---- Whether the feature is open, and whether it is time for the introduction

void IconFlow::OnSceneStart() {
    if (!hasBegun) UpdateActive();
}

void IconFlow::UpdateActive() {
    hasBegun = true;
    unlockValue = std::max(UnlockValue(), row.least);
    disposables.Dispose();
    disposables = engine::Timer::EveryFrame([this] { Check(); }, this);
    ShowIcon(IsUnlocked());
}

void IconFlow::OnEventShortTimeChangeState(EventShortTimeController::MyState state) {
    if (state == EventShortTimeController::MyState::InSpecialSpaceEvent) disposables.Dispose();
    if (state == EventShortTimeController::MyState::InNormalSpaceEvent) UpdateActive();
}

int IconFlow::UnlockValue() const {
    constexpr int kAlwaysOpen = -1;
    if (!row.unlock) return kAlwaysOpen;
    return ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(row.unlock);
}

bool IconFlow::IsUnlocked() const {
    auto& data = *DSystem::instance()->userData;
    const int won =
        row.measure == Measure::HighestWon ? data.HighestMissionWonId() : data.BattleCompletedVal().Max();
    return won >= unlockValue;
}

void IconFlow::ShowIcon(bool isUnlocked) {
    if (row.hidesIcon) Object().SetActive(isUnlocked);
}

bool IconFlow::IsOnItsScreen() const { return GuiManager::instance()->CheckOnWorldMap(); }

void IconFlow::Check() {
    const bool isUnlocked = IsUnlocked();
    ShowIcon(isUnlocked);
    if (!isUnlocked || !row.firstShow) return;
    // Two things can be left to do: the introduction, and pointing at the icon after the download.
    const bool isDue = row.firstShow->Get() || (row.firstDownload && row.firstDownload->Get());
    if (!isDue || EventShortTimeController::IsInSpecialSpace() || !IsOnItsScreen() || !GatesHold()) return;
    const bool isIntroductionDue = row.firstShow->Get();
    if (isIntroductionDue) RunTutorial();
    WaitForContent(/*isAfterTutorial=*/isIntroductionDue);
}

// ---- The introduction

void IconFlow::RunTutorial() {
    QuickTutorial::Push([this] { return Steps(); }, row.priority, this);
    row.firstShow->Set(false);
}

Routine<> IconFlow::Steps() {
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
    Highlight highlight = row.highlight;
    if (row.firstDownload) highlight = IsContentReady() ? kDownloaded : kWithDownloadBar;
    const auto icon = IconNode(highlight);
    co_await QuickTutorial::ShowNode(icon, /*onWorldMap=*/true);
    co_await Track(2);
    co_await MoreSteps();
}

Routine<> IconFlow::WaitWorldMap() {
    *QuickTutorial::Log = engine::Format("{0} wait world map", DynamicType().name);  // for errors
    co_await QuickTutorial::WaitForPlayer(IsMapInView, kQuietFrames);
    ControlMapView::instance()->root->SlideTo(kMapPlace, kMapSlideSeconds);
    Block(kBlockWhileSliding);
}

engine::Ref<ControlPointMap2DCtrl> IconFlow::Point() const { return Get<ControlPointMap2DCtrl>(); }

QuickTutorial::Node IconFlow::IconNode(const Highlight& highlight) const {
    return QZ2TutorialNode::On(Point() ? Point()->pic->Object() : Object(), highlight);
}

Routine<> IconFlow::Say(int text) const { return QuickTutorial::ShowNPC(DUtil::GetString(text)); }
Routine<> IconFlow::Track(int step) const { return QuickTutorial::TrackData(step, row.track); }
void IconFlow::Block(float seconds) { GuiManager::instance()->BlockRaycast->Block(seconds); }

// ---- Features that have to be downloaded: when the download has ended, the guide points at the icon again

void IconFlow::WaitForContent(bool isAfterTutorial) {
    // Now this run of the game has nothing left to start. The saved flag stays true until the download has
    // ended. So if the player ends the game before that, the next run waits again.
    if (row.firstDownload) row.firstDownload->SetForThisRun(false);
    if (IsContentReady()) return;
    const engine::RoutineHandle wait = DSystem::instance()->StartRoutine(FocusWhenReady(this));
    if (isAfterTutorial) OnWaitAfterTutorial(wait);
}

// This routine runs on DSystem. A routine of the flow itself would end when the map is switched off for a
// battle.
Routine<> IconFlow::FocusWhenReady(engine::Ref<IconFlow> flow) {
    *QuickTutorial::Log = engine::Format("{0} wait download done", flow->row.content);
    do {
        co_await engine::NextFrame();
    } while (flow &&
             !(flow->IsContentReady() && DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP));
    if (!flow) co_return;
    Block(kBlockAfterDownload);
    co_await engine::Seconds(kPauseAfterDownload);
    if (!flow) co_return;
    if (flow->row.firstDownload) flow->row.firstDownload->Set(false);
    QuickTutorial::Push([owner = flow.Get()] { return owner->FocusSteps(); }, flow->row.priority, flow.Get());
}

Routine<> IconFlow::FocusSteps() {
    co_await WaitWorldMap();
    co_await QuickTutorial::ShowNode(IconNode(kDownloaded), /*onWorldMap=*/true);
    co_await Track(3);
}

}  // namespace Orvale
