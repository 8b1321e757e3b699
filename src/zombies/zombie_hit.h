#pragma once

#include <string>

#include "engine/core/referable.h"
#include "engine/math/vector.h"
#include "terms/anim_skill.h"
#include "terms/mission_type.h"
#include "terms/zombie_part.h"

// What reaches an enemy. Callers name what they know: zombie->BeHitSkill({.player = player, .damage = 40}).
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
    bool isForcedDead = false;
    bool byFlameThrower = false;
    bool freezeBySkin = false;
    std::string extraeffect = {};  // may hold "pushback", "deer_effect" or "skip_ragdoll"
    bool gunDmg = false;
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    IDealDamage* lastDamDealer = nullptr;
    float skillRagdollForce = 0;
    bool powerFirstBullet = false;
    bool forceBehitAnim = false;  // flinches also when the hit does nothing
    ZombiePartDetectOnHit* zombiePartDetectOnHit = nullptr;
};

// A hit by a skill, a blast, a bolt or fire.
struct SkillHit {
    PlayerRef player = {};
    ZombiePart part = ZombiePart::None;
    AnimSkill skill = AnimSkill::None;
    double damage = 0;
    engine::Vec3 pointHit = {}, dir = {};
    Skill_Type skillType{};
    bool isRagdoll = false;
    ShockWave* shockWave = nullptr;
    Flame* flame = nullptr;
    Arrow* arrow = nullptr;
    bool freezeBySkin = false;
    bool fromSpab = false;
    bool gunDmg = false;
    SpAb* spab = nullptr;
    SpecialMissionType specialMissionType = SpecialMissionType::NONE;
    Blaster* blaster = nullptr;
    bool powerFirstBullet = false;
    DamageType damageType{};
};

}  // namespace Orvale
