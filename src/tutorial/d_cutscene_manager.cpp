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
    // A new player is at step 1. If the table has no hints, StepAfterAllHints is 1, too. Thanks to the 2, the
    // player still comes into the first battle then.
    if (DSystem::instance() && DSystem::instance()->userData->tutorialStep < std::max(StepAfterAllHints(), 2))
        LoadingManager::LoadingSceneEnd().Add(this, &DCutsceneManager::LoadingSceneEnd);
    Object().SetActive(false);  // the event still reaches this component
}

void DCutsceneManager::OnDestroy() {
    LoadingManager::LoadingSceneEnd().Remove(this, &DCutsceneManager::LoadingSceneEnd);
}

void DCutsceneManager::LoadingSceneEnd() {
    DSystem& game = *DSystem::instance();
    int& step = game.userData->tutorialStep;
    const int stepAfterHints = StepAfterAllHints();
    step = std::max(step, stepAfterHints);
    // DSystem's template sets `isShowFirstPlay`. Without it, the game has no tutorial.
    if (game.curSceneID != SceneID::Map || !game.isShowFirstPlay || step != stepAfterHints) return;
    ++step;  // so that this happens only once to each player
    const bool hasWonNothing =
        game.userData->HighestMissionWonId() < 1 && game.userData->BattleCompletedVal().Max() < 1;
    if (hasWonNothing) {
        game.curBattleIDSelect = game.GetIDBattleTutorial();
        game.curMissionSelect = game.curBattleIDSelect;
        game.SwitchState(GameState::GAME_STATE_LOADING_SENCE);  // loads the battle
    }
    Object().Destroy();
}

}  // namespace Orvale
