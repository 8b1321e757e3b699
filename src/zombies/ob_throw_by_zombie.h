#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/hittable_object.h"
#include "engine/animation/curve.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "terms/i_show_dmg_target.h"
#include "terms/zombie_model.h"

namespace engine {
class Material;
class RigidBody;
}  // namespace engine

namespace Orvale {

class FastCollider;
class IEnemyTarget;
class WeakpointUI;
class ZombieBase;
enum class DamageType : int;

// Something that an enemy throws at the player, who can shoot it out of the air:
//
//     Create (in the hand), ZombieThrow, hits, ReachPlayer or OBDead
//
// The object goes straight to its goal; its child `obThrow`, which is seen and hit, makes the arc.
class OBThrowByZombie : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    using Vec3 = engine::Vec3;
    using List = std::vector<engine::Ref<OBThrowByZombie>>;
    DESCRIBED_NESTED_ENUM(ObjectThrowType, int, Stone = 1, Poison = 2, Anchor = 3, Container = 4)
    struct Manner {
        int numSmallStone = 0;  // into which it splits when it is shot down
        bool randomScale = false, showUI = false;
    };

    static List& CurActivated();  // in the air
    static List& obthrows();      // all that are about
    static std::vector<engine::Ref<FastCollider>> InFlightOf(const ZombieBase& thrower);

    void PutInto(engine::SceneObject& hand);
    void Create(ZombieBase& attacker, double health, bool unbreakable,
                const engine::Ref<engine::Material>& mat = {});
    void ZombieThrow(IEnemyTarget* playerController, Vec3 fromPoint, Vec3 toPoint, const Manner& manner);
    void ZombieThrow(IEnemyTarget* playerController);  // its thrower moves it
    void SlowMotion(float speed) { speedTweener = speed; }
    void Drop();

    void Behit(Vec3 pointHitFast, double damage, DamageType damageType, IShowDmgTarget* target,
               bool powerFirstBullet);
    void BeHit() override {}
    void Touch(engine::Collider& other);  // a blocker destroys it
    void Wobble(float amplitude, float frequency) {
        RandomAmplitudeMove = amplitude, RandomFrequenMove = frequency;
    }
    void ForceVulnerable() { isUnbreakable = false; }
    bool Destroyed() const { return currentHealth <= 0; }
    const engine::Ref<FastCollider>& GetThrowCollider() const { return fast; }

    void ReachPlayer();
    void ReachPlayerAndMakeDamage();  // of one that its thrower moves
    void OBDead();
    void OBDead2();  // quietly
    void DeadImmediate();
    void DestroyByPhysic();
    void DestroyMe() { Object().Destroy(); }
    void SetDestroyFx(engine::TemplateRef baseFx) { _baseDestroyFx = std::move(baseFx); }
    void SetDestroyFx(std::string baseFx) { _baseDestroyFxStr = std::move(baseFx); }
    void DespawnLastWeakpoint();
    static Vec3 RandomPos(Vec3 target, const engine::SceneObject& arena);

    bool BigTarget() const override { return false; }
    double OldCurTotalHP() const override { return health; }
    double TotalHP() const override { return health; }
    double CurTotalHP() const override { return currentHealth; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return obThrow; }
    float ScaleRate() const override { return 1; }

    engine::Event<OBThrowByZombie&> OnDead;  // twice for one that was thrown
    engine::Event<OBThrowByZombie&> OnHitTarget;
    engine::Event<OBThrowByZombie&, int> OnSplit;  // its thrower makes so many small ones
    engine::Event<engine::SceneObject&, Vec3> OnDestroyFxShow;

    engine::Ref<ZombieBase> zombie;  // who threw it
    engine::Ref<engine::SceneObject> obThrow;
    ObjectThrowType type = ObjectThrowType::Stone;
    double damage = 100, health = 0, currentHealth = 0;
    float amountY = 0;  // of its arc
    float speed = 1;
    bool isActive = false, HasThrown = false, isDead = false;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnTriggerEnter(engine::Collider& other) override { Touch(other); }

    void Fly(Vec3 fromPoint, Vec3 toPoint);
    void ShowMarker();
    void BreakMarker();
    void ShowHit(Vec3 point);
    void HurtTarget();
    void End();
    void ShowDestruction();
    void PlayDeathSound();
    void KillTweens();
    engine::Ref<engine::RigidBody> Body() const;
    IEnemyTarget* Target() const { return targetObject ? player : nullptr; }

    // ---- From its template
    engine::Ref<engine::SceneObject> subObThrow, posEffect, markpoint, customWeakpointParent;
    std::vector<engine::Ref<engine::SceneObject>> resetObjects;  // put back in their places for each throw
    engine::TemplateRef _baseWeakpoint;
    std::string nameEffectDestroyed;
    Vec3 vectorOffset_Target;
    float _weakpointScale = 1, amouttYDown = 0, forceDrop = 100, forceDrop2 = 500;
    bool _useTrueDistance = false;  // it also arrives by coming so near:
    float _minDistanceToReach = 0.5f;
    bool useXAxis = false, useXLeft = true;  // it swerves in place of rising
    float xAmountMul = 0.5f;
    engine::Curve xAxisCurve;
    bool useDOJump = false;
    float jumpPower = 0;
    float RandomAmplitudeMove = -1, RandomFrequenMove = 1;  // -1: it does not wobble
    engine::Curve RandomAffectedCurve;

    std::vector<Vec3> resetObjectPositions;
    Vec3 cacheStartPos, cacheObThrowScale;
    engine::Rotation cacheStartRot;
    engine::Ref<FastCollider> fast;

    // ---- Of this throw
    IEnemyTarget* player = nullptr;
    engine::Ref<engine::SceneObject> targetObject;  // the target may be destroyed
    ZombieModel model = ZombieModel::None;
    engine::Ref<WeakpointUI> _weakpoint;
    engine::TemplateRef _baseDestroyFx;
    std::string _baseDestroyFxStr;
    std::vector<engine::Tween> tweens;
    engine::Subscription death;
    Vec3 cacheFromPoint, cacheToPoint, originMoveVec, lastPointBeHit;
    float speedTweener = 1;
    int numSmallStone = 0;
    bool isUnbreakable = false, cankill = false, reach = false;
};

}  // namespace Orvale
