#include "battle/props/custom_by_player_pos.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"

namespace Orvale {

DESCRIBE(CustomByPlayerPos, DeactivePos)

void CustomByPlayerPos::Aplly() {
    const BattleConfig* battle = Gameplay::IsInstanceValid() ? Gameplay::instance()->currBattle : nullptr;
    if (!battle) return;
    SetEnabled(false);
    if (std::ranges::count(DeactivePos, battle->PlayerPos)) Object().SetActive(false);
}

}  // namespace Orvale
