#include "battle/props/custom_by_player_pos.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "core/is_one_of.h"

namespace Orvale {

DESCRIBE(CustomByPlayerPos, DeactivePos)

void CustomByPlayerPos::Aplly() {
    const BattleConfig* battle = Gameplay::IsInstanceValid() ? Gameplay::instance()->currBattle : nullptr;
    if (!battle) return;
    // The battle is known now, so OnFrame need not try again.
    SetEnabled(false);
    if (IsOneOf(battle->PlayerPos, DeactivePos)) Object().SetActive(false);
}

}  // namespace Orvale
