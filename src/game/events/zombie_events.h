#pragma once

#include "engine/core/referable.h"
#include "engine/math/vector.h"
#include "terms/damage_type.h"
#include "terms/zombie_part.h"

// What happens to enemies, told on DSystem::Events().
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
    engine::Vec3 pointHit, dir;
    DamageType damageType = DamageType::Normal;
    bool isGrenade = false;
    bool fromSpab = false;  // a special ability
    bool fromGun = false;
};

struct ZombieDeadEvent {
    Orvale::ZombiePart ZombiePart{};  // that was hit last
    Skill_Type SkillType{};
    IDealDamage* LastDamageDealer = nullptr;
    engine::Ref<Orvale::ZombieBase> ZombieBase;
};

}  // namespace Orvale
