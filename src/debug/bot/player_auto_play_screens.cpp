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

// How the bot gets from one battle to the next: it opens the first mission on the map, starts it from its
// card, ends the loading screen, and closes the result. Each call of Update does one of these steps.

namespace {
constexpr float kSecondsToReact = 0.5f;
constexpr float kSecondsToLookAgain = 3;  // between two steps if no screen has called CheckNewAction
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
    if (!stepsScreens || engine::Time::UnscaledNow() <= timenewaction) return;
    // During a fight, the bot acts here only after a call of CheckNewAction.
    if (isFighting && !needchecknewaction) return;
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
        case GameState::GAME_STATE_ACTION_PHRASE:  // a battle
            return StepLoadOrBattle();
        case GameState::GAME_STATE_MAP:
            return system.subMapState() == SubMapState::MAP_STATE_BATLE ? StepMissionCard() : StepMap();
        default:
            return;
    }
}

// Skips whatever waits for the player: the tap that ends the loading, the introduction of a new enemy, a film
// and the result.
void PlayerAutoPlay::StepLoadOrBattle() {
    const DSystem& system = *DSystem::instance();
    LoadingManager& loading = *LoadingManager::instance();
    const bool waitsForTouch = loading.IsWaitingForTouch();
    if (waitsForTouch) loading.OnTouchToPlay();
    if (waitsForTouch || system.isOpenIntroNewZombie)
        loading.IsReadyPlay2();  // despite its name, this lets the battle begin
    else if (CutSceneManager::isPlayingCutScene())
        CutSceneManager::instance()->CutSceneDone();
    const auto& result = ControlResult::Instance;
    if (system.isGameEnded && result && result->WaitsForPlayer()) result->Close();
}

// The first step opens the choice of guns, or downloads the mission's scene. The second
// step starts the battle.
void PlayerAutoPlay::StepMissionCard() {
    CheckNewAction();  // the next step follows after half a second
    if (hasStartedMission) {
        hasStartedMission = false;
        return GuiManager::instance()->BattleEquipmentOnPlayClick();
    }
    const MissionType type = DSystem::instance()->missiontype();
    // The bot starts only missions of the campaign and of the Outbreak event.
    if (type != MissionType::Normal && type != MissionType::EventShortTime) return;
    // `ReadForPlay` means "ready": everything that the mission needs has been downloaded.
    if (!GUIManager::UIState()->MissionInfoData.ReadForPlay)
        return GameDirector::Events().HandleEvent(
            MissionInfoActionEvent(MissionInfoViewAction::DownloadScene));
    hasStartedMission = true;
    if (MissionInfoView::instance()->PassConditionToStartBattle())
        GameDirector::Events().HandleEvent(MissionInfoActionEvent(MissionInfoViewAction::StartMission));
    else
        MissionInfoView::instance()->OnButtonForceStart();  // ignores that the player is too weak
}

// Leaves other screens until the map is free, and opens the first mission there. `listBtnBack` contains the
// "back" buttons that are shown. If there is none, and this is not the map, Escape leaves the screen.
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
