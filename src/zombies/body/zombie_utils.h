#pragma once

#include <functional>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "zombies/zombie_hit.h"

namespace engine {
class Animator;
class Collider;
}  // namespace engine

namespace Orvale {

class FastCollider;
class IEnemyTarget;
class OBThrowByZombie;
class ZombieBase;

// What skills, bullets and bosses share about enemies.
struct ZombieUtils {
    using Vec3 = engine::Vec3;
    using Zombies = std::vector<engine::Ref<ZombieBase>>;
    using Poisons = std::vector<engine::Ref<OBThrowByZombie>>;

    // ---- Where to aim
    // That part of the trunk or the head where it has one; else the first of head, pelvis and chest, or its
    // feet.
    static engine::Ref<engine::SceneObject> GetTranformOnZombie(const ZombieBase& zb,
                                                                ZombiePart preferPart = ZombiePart::Head);
    static engine::Ref<FastCollider> GetAimCollider(ZombieBase* targetZb);  // absent for the dead
    static void SortZombieByDistance(Zombies& list, const engine::SceneObject& eye, bool closestFirst);
    static bool IsCeilingZb(const ZombieBase* zb);

    // ---- Damage
    // Whether the collider stops a beam. Things are hit; an enemy is only named in `hitZb`.
    static bool CheckHitObject(const engine::SceneObject& trans, const engine::Collider& collider, double dmg,
                               engine::Ref<ZombieBase>& hitZb);
    static bool IsBossInSphereRadius(Vec3 origin, float radius);
    struct AreaHit {
        Vec3 origin = {};
        ZombiePart hitpart = ZombiePart::BodyUpper;
        float radius = 0;
        PlayerRef player = {};
        double dmg = 0;
        DamageType dmgType{};
        bool showDmg = true;
        float skillRagdollForce = 0;
        bool forceBehitAnim = false;
        Zombies* behitZbList = nullptr;                         // they are added to it
        ZombiePart preferCheckPositionPart = ZombiePart::None;  // that must be in the radius; none: the chest
        bool breakWeakpoint = false;                            // an enemy's weak part in place of `hitpart`
        bool skipBehitAnim = false;
    };
    static int DoDmgToZbInSphereRadius(const AreaHit& hit);  // how many were in it

    // ---- The balls that a boss throws
    static void PreparePoison(const Poisons& listPoison, int indexPoison, engine::SceneObject& parent,
                              ZombieBase& srcZombie, double hp, engine::TemplateRef fxDestroyed = {});
    static void ShootPoison(const Poisons& listPoison, int indexPoison, const engine::SceneObject& tranTarget,
                            IEnemyTarget* target, double dmg);
    // Of all of them, if there is one with that index.
    static void SetSlowMotion(const Poisons& listPoison, int indexPoison, float speed);
    static void ResumeSlowMotion(const Poisons& listPoison, int indexPoison) {
        SetSlowMotion(listPoison, indexPoison, 1);
    }

    // ---- Tweens; callers add their handlers to them
    static engine::Tween ChangeAnimSpeedInDur(engine::Animator& anim, float target, float duration,
                                              float delay);
    static engine::Tween JumpToPoint(engine::SceneObject& transform, Vec3 target, float height,
                                     engine::Curve heightCurve, float duration, float delay);
    static engine::Tween JumpToPoint(engine::SceneObject& transform, Vec3 target, float power, float duration,
                                     float delay);
};

}  // namespace Orvale
