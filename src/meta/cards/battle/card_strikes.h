#pragma once

#include <limits>

#include "skills/frame/holds.h"
#include "skills/frame/targets.h"

namespace Orvale {

// How cards do damage to an enemy. The functions in Targets find the enemies that a card reaches.
namespace CardStrikes {

// As the damage of a hit, this kills the enemy and shows no damage number.
inline constexpr double kLethal = std::numeric_limits<double>::max();

// Turns the value of a card into the damage that it does. The damage grows with the player's fire power.
double Damage(double cardValue);
// Does the damage and shows it as a number at the enemy's head. Returns false if the enemy takes no damage,
// for example because he is immune. `ragdollForce` throws the body if the hit kills; 1 is the usual force.
bool Hit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
// Does the same as Hit, and makes the enemy flinch.
void FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
// Makes the ring of a blast as large as the circle in which the blast strikes. `metres` is the radius. Call
// this before the blast shows, because the ring's particles take their size when they appear.
void SetReach(const engine::SceneObject& blast, double metres);
// Moves the projectile by up to `step` metres. Returns true when it has arrived.
bool FlyTowards(engine::SceneObject& projectile, engine::Vec3 point, float step);

}  // namespace CardStrikes

}  // namespace Orvale
