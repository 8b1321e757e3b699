#pragma once

#include <vector>

#include "zombies/zombie_base.h"

// What the kinds share whose end is a blast that hurts other enemies.
namespace Orvale::NeighbourBlast {

// Those that live strictly nearer than `range`, without the enemy itself. Hurting them does not change the
// list.
std::vector<engine::Ref<ZombieBase>> Caught(const ZombieBase& source, float range);
// Without a flinch, and with the number at its head.
void Hurt(ZombieBase& victim, const PlayerRef& player, double damage);
// A burning hazmat's: its blow for a target in range, and `coefficient` times its health for those it
// catches.
void GasExplosion(ZombieBase& source, float range, float coefficient);

}  // namespace Orvale::NeighbourBlast
