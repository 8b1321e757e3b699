#pragma once

#include <vector>

#include "zombies/zombie_base.h"

// The other enemies near one: whom his blast hurts, and who hears his call.
namespace Orvale::Bystanders {

// Those that live strictly nearer than `range`, without the enemy itself. Hurting them does not change the
// list.
std::vector<engine::Ref<ZombieBase>> Within(const ZombieBase& source, float range);
// Without a flinch, and with the number at its head.
void Hurt(ZombieBase& victim, const PlayerRef& player, double damage);
// A burning hazmat's: its blow for a target in range, and `coefficient` times its health for those it
// catches.
void GasExplosion(ZombieBase& source, float range, float coefficient);

}  // namespace Orvale::Bystanders
