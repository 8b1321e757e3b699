#pragma once

#include <limits>

#include "skills/frame/holds.h"
#include "skills/frame/targets.h"

namespace Orvale {

// What the cards that strike do to an enemy. Whom they reach is in Targets.
namespace CardStrikes {

inline constexpr double kLethal = std::numeric_limits<double>::max();  // shows no number

double Damage(double cardValue);
// With its number at his head. False when he does not take it.
bool Hit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
void FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
// Before it is shown: its ring runs as far as it strikes.
void SetReach(const engine::SceneObject& blast, double metres);
bool FlyTowards(engine::SceneObject& projectile, engine::Vec3 point, float step);  // true on arrival

}  // namespace CardStrikes

}  // namespace Orvale
