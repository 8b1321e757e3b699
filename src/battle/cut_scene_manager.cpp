#include "battle/cut_scene_manager.h"

#include "battle/gameplay.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(CutSceneManager)

namespace {
engine::PerRun<bool> playsCutScene, isDemo;
}

bool& CutSceneManager::isPlayingCutScene() { return *playsCutScene; }
bool& CutSceneManager::demo() { return *isDemo; }

void CutSceneManager::SkipCutSceneForTutorial() {
    if (demo()) return;
    SkipForTutorial();
    AllDone();
}

void CutSceneManager::SkipForTutorial() {
    isPlayingCutScene() = false;
    Gameplay::instance()->SpawnZombieImmediately();
    DSystem::instance()->ResetPlayerPos();
    MainUIEvent::Current()->VisibleAll(true);
    Gameplay::instance()->ShowGuiCooldown();
    DSystem::instance()->player->CheckInitSkill();
}

void CutSceneManager::CutSceneDone() {
    if (isPlayingCutScene()) SkipCutSceneForTutorial();
}

void CutSceneManager::AllDone() { DSystem::instance()->player->gun->BlasterBeginPlaySoundIdle(); }

}  // namespace Orvale
