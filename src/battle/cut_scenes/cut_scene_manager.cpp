#include "battle/cut_scenes/cut_scene_manager.h"

#include "battle/cut_scenes/cut_scene_action.h"
#include "battle/cut_scenes/cut_scene_item.h"
#include "battle/cut_scenes/cut_scene_obj_action.h"
#include "battle/cut_scenes/cut_scene_ui_event.h"
#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "core/paths/d_route.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"

namespace Orvale {

DESCRIBE(CutSceneSound, soundid, time)
DESCRIBE(ICutScene)
DESCRIBE(CutSceneManager, Scenarios, ZombieActions, ObjectAction, Sounds, Path, cutScene, description,
         canPlayCutScene, ForcePlayCutScene, CutSceneDone)

namespace {

constexpr int kLastMissionWithoutCutScene = 10;

engine::PerRun<bool> playsCutScene, isDemo;

// The combo is a counter for kills.
void ShowCombo(bool isShown) {
    if (const auto& combo = GuiManager::instance()->comboController->guiObject) combo->SetActive(isShown);
}

}  // namespace

void ICutScene::SkipForTutorial() { CutSceneManager::instance()->SkipForTutorial(); }

bool& CutSceneManager::isPlayingCutScene() { return *playsCutScene; }
bool& CutSceneManager::demo() { return *isDemo; }

bool CutSceneManager::IsCutSceneDue() const {
    const DSystem& system = *DSystem::instance();
    return cutScene && !demo() && system.missiontype() == MissionType::Normal &&
           system.curBattleIDSelect > kLastMissionWithoutCutScene &&
           !IsOneOf(engine::Index(system.curSceneID), system.userData->CutSceneMapPlayed);
}

void CutSceneManager::StartCutScene() {
    if (IsCutSceneDue())
        ForcePlayCutScene();
    else
        SkipCutSceneForTutorial();
}

void CutSceneManager::ForcePlayCutScene() {
    if (!cutScene || isPlayingCutScene()) return;
    canPlayCutScene = true;
    cutScene->Init(*this);
    cutScene->StartCutScene();
    if (!isPlayingCutScene()) return SkipCutSceneForTutorial();  // there was nothing to play

    ShowCombo(false);
    GuiManager& host = *GuiManager::instance();
    const auto controller = host.Object().GetBelow<CutSceneUIController>();
    host.Show(controller);
    overlay = controller->cutsceneUIEvent;
    overlay->ShowBlackBorder();
    if (description) overlay->SetCutSceneDes(DUtil::GetString(description));
}

void CutSceneManager::CutSceneDone() {
    const DSystem& system = *DSystem::instance();
    if (system.IsExitBattle || !isPlayingCutScene()) return;
    isPlayingCutScene() = false;
    std::vector<int>& played = system.userData->CutSceneMapPlayed;
    if (!IsOneOf(engine::Index(system.curSceneID), played))
        played.push_back(engine::Index(system.curSceneID));

    overlay->HideCutSceneUI();
    ShowCombo(true);
    cutScene->Done();
    MainUIEvent::Current()->UpdateAnchor();     // lays the HUD out again
    system.player->gun->CheckShowBrokenThor();  // shows the lightning gun's rays again
    AllDone();
}

// Starts the fight at once, in every battle without an opening scene and not only in tutorials.
void CutSceneManager::SkipCutSceneForTutorial() {
    if (demo()) return;
    SkipForTutorial();
    AllDone();
}

void CutSceneManager::SkipForTutorial() {
    isPlayingCutScene() = false;
    Gameplay::instance()->SpawnZombieImmediately();  // only the enemies who enter before their wave begins
    DSystem::instance()->ResetPlayerPos();
    MainUIEvent::Current()->VisibleAll(true);
    Gameplay::instance()->ShowGuiCooldown();        // starts the first wave
    DSystem::instance()->player->CheckInitSkill();  // moves skills that stand beside the player to his place
}

// A blaster hums while the player holds it. With all other guns, nothing happens here.
void CutSceneManager::AllDone() {
    GunController& gun = *DSystem::instance()->player->gun;
    gun.BlasterBeginPlaySoundIdle();
    gun.BlasterPlaySoundIdle(true);
}

}  // namespace Orvale
