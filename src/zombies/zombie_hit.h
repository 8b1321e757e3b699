#pragma once

#include <string>

#include "engine/core/referable.h"
#include "engine/math/vector.h"
#include "terms/anim_skill.h"
#include "terms/mission_type.h"
#include "terms/zombie_part.h"

// The data of a hit on an enemy. A caller sets only the fields that it needs:
// zombie->BeHitSkill({.player = player, .damage = 40}).
//
// Some fields mean the same in both structs:
//   player              who has hit the enemy; may be null
//   dir                 the direction in which the shot flew
//   freezeBySkin        a skill of the gun's skin also freezes the enemy
//   powerFirstBullet    the first shot after a reload, which the card PowerFirstBullet makes stronger
//   gunDmg              the hit counts as one of a gun, so skills and cards for guns apply to it
//   specialMissionType  the special mission that is played; its rules may change the damage
namespace Orvale {

class Arrow;
class Blaster;
class Flame;
class IDealDamage;
class PlayerController;
class ShockWave;
class SpAb;
class ZombiePartDetectOnHit;
enum class DamageType : int;
enum class Skill_Type : int;

using PlayerRef = engine::Ref<PlayerController>;

// A hit on one part of the body.
struct PartHit {
    bool Has(std::string_view effect) const { return extraeffect.find(effect) != std::string::npos; }

    PlayerRef player = {};
    double damage = 0;
    ZombiePart beHitPart = ZombiePart::None;
    engine::Vec3 pointHit = {}, dir = {};
    DamageType damageType{};
    bool isForcedDead = false;    // the hit kills, whatever its damage
    bool byFlameThrower = false;  // the hit also sets the enemy on fire
    bool freezeBySkin = false;
    // May hold "pushback", "deer_effect" (a push to the side) or "skip_ragdoll" (the dead body just drops).
    std::string extraeffect = {};
    bool gunDmg = false;
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    IDealDamage* lastDamDealer = nullptr;  // the gun or the drone that has hit the enemy
    float skillRagdollForce = 0;           // how strongly a skill throws the body of a killed enemy
    bool powerFirstBullet = false;
    bool forceBehitAnim = false;  // the enemy flinches even if he takes no damage
    ZombiePartDetectOnHit* zombiePartDetectOnHit = nullptr;
};

// A hit by a skill, a blast, a bolt or fire. At most one of the pointers to a shot or an
// ability is set. It tells what has hit the enemy.
struct SkillHit {
    PlayerRef player = {};
    ZombiePart part = ZombiePart::None;
    AnimSkill skill = AnimSkill::None;  // decides which clip the enemy plays
    double damage = 0;
    engine::Vec3 pointHit = {}, dir = {};
    Skill_Type skillType{};  // decides which effects show on the enemy
    bool isRagdoll = false;  // the hit throws the body of a killed enemy
    ShockWave* shockWave = nullptr;
    Flame* flame = nullptr;
    Arrow* arrow = nullptr;
    bool freezeBySkin = false;
    bool fromSpab = false;  // a special ability has hit, such as a blast of fire, ice or lightning
    bool gunDmg = false;
    SpAb* spab = nullptr;
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    Blaster* blaster = nullptr;
    bool powerFirstBullet = false;
    DamageType damageType{};
};

}  // namespace Orvale
