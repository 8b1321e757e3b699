#include "tutorial/d_cutscene_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"

namespace Orvale {

DESCRIBE(DCutsceneManager)

namespace {
int StepAfterAllHints() { return ConfigManager::instance()->configTutorial()->GetEndTuto(); }
}  // namespace

void DCutsceneManager::OnSceneStart() {
    if (DSystem::instance() && DSystem::instance()->userData->tutorialStep < std::max(StepAfterAllHints(), 2))
        LoadingManager::LoadingSceneEnd().Add(this, &DCutsceneManager::LoadingSceneEnd);
    Object().SetActive(false);
}

void DCutsceneManager::OnDestroy() {
    LoadingManager::LoadingSceneEnd().Remove(this, &DCutsceneManager::LoadingSceneEnd);
}

void DCutsceneManager::LoadingSceneEnd() {
    DSystem& game = *DSystem::instance();
    int& step = game.userData->tutorialStep;
    const int end = StepAfterAllHints();
    step = std::max(step, end);
    if (game.curSceneID != SceneID::Map || !game.isShowFirstPlay || step != end) return;
    ++step;
    if (game.userData->HighestMissionWonId() < 1 && game.userData->BattleCompletedVal().Max() < 1) {
        game.curMissionSelect = game.curBattleIDSelect = game.GetIDBattleTutorial();
        game.SwitchState(GameState::GAME_STATE_LOADING_SENCE);
    }
    Object().Destroy();
}

}  // namespace Orvale
