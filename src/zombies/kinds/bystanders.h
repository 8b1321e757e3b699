#pragma once

#include <vector>

#include "zombies/zombie_base.h"

// Finds and hurts the enemies who stand near another enemy, for example when he explodes.
namespace Orvale::Bystanders {

// The living enemies who are less than `range` metres from `source`, without `source` itself. The list is a
// copy, so it stays the same while its enemies are hurt or die.
std::vector<engine::Ref<ZombieBase>> Within(const ZombieBase& source, float range);
// The victim doesn't flinch. The number of the damage appears at his head. A kill counts for `player`, which
// may be empty.
void Hurt(ZombieBase& victim, const PlayerRef& player, double damage);
// The explosion of a burning hazmat, an enemy in a protective suit. If `source`'s target is within `range`
// metres, the target takes the damage of a usual blow. The enemies within `range` each lose `coefficient`
// times the full health of `source`.
void GasExplosion(ZombieBase& source, float range, float coefficient);

}  // namespace Orvale::Bystanders
