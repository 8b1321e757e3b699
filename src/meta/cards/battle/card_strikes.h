#pragma once

#include <limits>
#include <vector>

#include "engine/scene/scene_object.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;
class ZombieBase;

// What the cards that strike have in common: whom they reach, and what they do to him.
namespace CardStrikes {

using Zombies = std::vector<engine::Ref<ZombieBase>>;

Zombies Spawned();  // in any state
bool IsAffectable(ZombieBase* zombie);
Zombies AffectableAround(engine::Vec3 point, float radius);
engine::Ref<ZombieBase> NearestInView(PlayerController& player);

engine::SceneObject& PartOf(ZombieBase& zombie, ZombiePart part);  // his own object when he has none such
engine::Vec3 AimPoint(ZombieBase& zombie, ZombiePart part = ZombiePart::BodyUpper);
engine::Vec3 GroundBelow(engine::Vec3 point);
bool FlyTowards(engine::SceneObject& projectile, engine::Vec3 point, float step);  // true on arrival

inline constexpr double kLethal = std::numeric_limits<double>::max();  // shows no number

double Damage(double cardValue);
// With its number at his head. False when he does not take it.
bool Hit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
void FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce = 1);
void Hold(ZombieBase& zombie, float seconds);                  // no boss
void Push(ZombieBase& zombie, engine::Vec3 way, float force);  // 100 for a metre

}  // namespace CardStrikes

}  // namespace Orvale
