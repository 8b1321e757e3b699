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

// Functions about enemies that skills, bullets and bosses share.
struct ZombieUtils {
    using Vec3 = engine::Vec3;
    using Zombies = std::vector<engine::Ref<ZombieBase>>;
    using Poisons = std::vector<engine::Ref<OBThrowByZombie>>;

    // ---- Where to aim
    // The object to aim at. `preferPart` is the head, BodyUpper or BodyBelow. If the enemy lacks this part,
    // another one is chosen; if he has none of them, the result is his own object, which stands at his feet.
    static engine::Ref<engine::SceneObject> GetTranformOnZombie(const ZombieBase& zb,
                                                                ZombiePart preferPart = ZombiePart::Head);
    // The collider of the head, or of the body if there is no head. Absent for a dead enemy.
    static engine::Ref<FastCollider> GetAimCollider(ZombieBase* targetZb);
    static void SortZombieByDistance(Zombies& list, const engine::SceneObject& eye, bool closestFirst);
    static bool IsCeilingZb(const ZombieBase* zb);  // whether he is the kind that crawls on ceilings

    // ---- Damage
    // For a bullet or a flame (`trans`) that has touched a collider. Gives true if the collider stops it.
    // Things take `dmg` or break at once. An enemy isn't hurt yet: he is only put into `hitZb`.
    static bool CheckHitObject(const engine::SceneObject& trans, const engine::Collider& collider, double dmg,
                               engine::Ref<ZombieBase>& hitZb);
    static bool IsBossInSphereRadius(Vec3 origin, float radius);
    struct AreaHit {
        Vec3 origin = {};
        ZombiePart hitpart = ZombiePart::BodyUpper;  // the part that is hit, no matter which one is nearest
        float radius = 0;                            // metres
        PlayerRef player = {};
        double dmg = 0;
        DamageType dmgType{};
        bool showDmg = true;             // shows a number above each enemy
        float skillRagdollForce = 0;     // pushes those who die
        bool forceBehitAnim = false;     // enemies flinch even if the hit does no damage
        Zombies* behitZbList = nullptr;  // gets all enemies who were hit, if it is set
        // This part must be within the radius for an enemy to be hit. None stands for the chest.
        ZombiePart preferCheckPositionPart = ZombiePart::None;
        bool breakWeakpoint = false;  // hits an enemy's weak point, if he has one, instead of `hitpart`
        // Nobody flinches. Of the other values only player, dmg and showDmg count then.
        bool skipBehitAnim = false;
    };
    static int DoDmgToZbInSphereRadius(const AreaHit& hit);  // gives the number of enemies in the radius

    // ---- The balls that a boss throws. `indexPoison` says which one is meant
    // Puts the ball into `parent`, for example the boss's hand. The player has to do `hp` damage to break it.
    static void PreparePoison(const Poisons& listPoison, int indexPoison, engine::SceneObject& parent,
                              ZombieBase& srcZombie, double hp, engine::TemplateRef fxDestroyed = {});
    // Throws the ball from its present place to the place of `tranTarget`, where it hurts `target`.
    static void ShootPoison(const Poisons& listPoison, int indexPoison, const engine::SceneObject& tranTarget,
                            IEnemyTarget* target, double dmg);
    // Slows all balls, not only the one that is meant. Does nothing if `indexPoison` is no valid index.
    static void SetSlowMotion(const Poisons& listPoison, int indexPoison, float speed);
    static void ResumeSlowMotion(const Poisons& listPoison, int indexPoison) {
        SetSlowMotion(listPoison, indexPoison, 1);
    }

    // ---- Tweens. Times are in seconds. Callers may add actions to the result
    // `target` is the speed of the clips at the end; 1 is the usual speed.
    static engine::Tween ChangeAnimSpeedInDur(engine::Animator& anim, float target, float duration,
                                              float delay);
    // Both functions move an object through the air. The first one rises by `height` metres times the value
    // of `heightCurve`. The second one makes an even arc, which rises by `power` metres.
    static engine::Tween JumpToPoint(engine::SceneObject& transform, Vec3 target, float height,
                                     engine::Curve heightCurve, float duration, float delay);
    static engine::Tween JumpToPoint(engine::SceneObject& transform, Vec3 target, float power, float duration,
                                     float delay);
};

}  // namespace Orvale
