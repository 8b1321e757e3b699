#include "battle/parts/destroy_on_end_battle.h"

#include "game/d_system.h"

namespace Orvale {

DESCRIBE(DestroyOnEndBattle)

void DestroyOnEndBattle::OnFrame() {
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP) Object().Destroy();
}

}  // namespace Orvale
