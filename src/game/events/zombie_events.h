#pragma once

#include "engine/core/referable.h"
#include "engine/math/vector.h"
#include "terms/damage_type.h"
#include "terms/zombie_part.h"

// What happens to enemies, posted on DSystem::Events().
namespace Orvale {

class IDealDamage;
class PlayerController;
class ZombieBase;
enum class Skill_Type : int;

struct ZombieBehitEvent {
    engine::Ref<PlayerController> player;
    engine::Ref<ZombieBase> zombie;
    double damage = 0;
    ZombiePart beHitPart{};
    engine::Vec3 pointHit, dir;  // where the hit struck, and its direction
    DamageType damageType = DamageType::Normal;
    bool isGrenade = false;
    bool fromSpab = false;  // whether a special ability has hit the enemy
    bool fromGun = false;
};

struct ZombieDeadEvent {
    Orvale::ZombiePart ZombiePart{};  // the part of the body that the last hit struck
    Skill_Type SkillType{};           // the skill that killed the enemy, if any
    IDealDamage* LastDamageDealer = nullptr;
    engine::Ref<Orvale::ZombieBase> ZombieBase;
};

}  // namespace Orvale
