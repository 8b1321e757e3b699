#include "battle/cut_scenes/cut_scene_manager.h"
#include "core/event_manager.h"
#include "debug/bot/player_auto_play.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "game/d_system.h"
#include "loading/loading_manager.h"
#include "ui/actions/mission_actions.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/result/control_result.h"
#include "ui/ui_state.h"

namespace Orvale {

namespace {
constexpr float kSecondsToReact = 0.5f;
constexpr float kSecondsToLookAgain = 3;  // when nobody has asked for an action
}  // namespace

bool PlayerAutoPlay::IsInCharge() {
    return TestLevelDesignUGUI::IsRunning() || DSystem::instance()->autoPlay().isAutoProcessMission();
}

void PlayerAutoPlay::CheckNewAction() {
    if (!stepsScreens) return;
    needchecknewaction = true;
    timenewaction = engine::Time::UnscaledNow() + kSecondsToReact;
}

void PlayerAutoPlay::Update() {
    const DSystem& system = *DSystem::instance();
    const bool isFighting = system.gameCurState == GameState::GAME_STATE_ACTION_PHRASE &&
                            system.isGameStarted && !system.isGameEnded;
    if (!stepsScreens || engine::Time::UnscaledNow() <= timenewaction || (isFighting && !needchecknewaction))
        return;
    needchecknewaction = false;
    timenewaction = engine::Time::UnscaledNow() + kSecondsToLookAgain;
    UpdateAutoProcessMission();
}

void PlayerAutoPlay::UpdateAutoProcessMission() {
    const DSystem& system = *DSystem::instance();
    if (GuiManager::instance()->IsMessageBoxShowing()) {
        DMessageBox::instance()->Hide();
        return CheckNewAction();
    }
    switch (system.gameCurState) {
        case GameState::GAME_STATE_LOADING_MAP:
        case GameState::GAME_STATE_LOADING_SENCE:
        case GameState::GAME_STATE_ACTION_PHRASE:
            return StepLoadOrBattle();
        case GameState::GAME_STATE_MAP:
            return system.subMapState() == SubMapState::MAP_STATE_BATLE ? StepMissionCard() : StepMap();
        default:
            return;
    }
}

void PlayerAutoPlay::StepLoadOrBattle() {
    const DSystem& system = *DSystem::instance();
    LoadingManager& loading = *LoadingManager::instance();
    const bool waitsForTouch = loading.IsWaitingForTouch();
    if (waitsForTouch) loading.OnTouchToPlay();
    if (waitsForTouch || system.isOpenIntroNewZombie)
        loading.IsReadyPlay2();
    else if (CutSceneManager::isPlayingCutScene())
        CutSceneManager::instance()->CutSceneDone();
    if (const auto& result = ControlResult::Instance;
        system.isGameEnded && result && result->WaitsForPlayer())
        result->Close();
}

void PlayerAutoPlay::StepMissionCard() {
    CheckNewAction();
    if (std::exchange(hasStartedMission, false)) return GuiManager::instance()->BattleEquipmentOnPlayClick();
    const MissionType type = DSystem::instance()->missiontype();
    if (type != MissionType::Normal && type != MissionType::EventShortTime) return;
    if (!GUIManager::UIState()->MissionInfoData.ReadForPlay)
        return GameDirector::Events().HandleEvent(
            MissionInfoActionEvent(MissionInfoViewAction::DownloadScene));
    hasStartedMission = true;
    if (MissionInfoView::instance()->PassConditionToStartBattle())
        GameDirector::Events().HandleEvent(MissionInfoActionEvent(MissionInfoViewAction::StartMission));
    else
        MissionInfoView::instance()->OnButtonForceStart();
}

// Back to the bare map, and from there to the first mission.
void PlayerAutoPlay::StepMap() {
    const DSystem& system = *DSystem::instance();
    if (!system.listBtnBack.empty()) {
        system.listBtnBack.front()->Get<engine::Button>()->Click();
        CheckNewAction();
    } else if (GuiManager::instance()->CheckOnWorldMap()) {
        ControlMapHelper::QuickPlay();
    } else {
        engine::Input::PressKey("Escape");
        engine::Input::ReleaseKey("Escape");
    }
}

}  // namespace Orvale
