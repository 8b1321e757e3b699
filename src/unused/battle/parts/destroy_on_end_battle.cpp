/*
 * Checks the game state on each frame and destroys the object in the map state.
 */
#include "unused/battle/parts/destroy_on_end_battle.h"

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(DestroyOnEndBattle)

void DestroyOnEndBattle::OnFrame() {
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP) Object().Destroy();
}

}  // namespace Orvale
