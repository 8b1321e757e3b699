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

// A thing that an enemy throws at the player, such as a stone. The player can shoot it out of the air. The
// thing is used again for each throw, which runs through these calls:
//
//     Create (in the hand), ZombieThrow, Behit for each shot that hits it, ReachPlayer or OBDead
//
// This object moves in a straight line to its goal. Its child `obThrow` is the thing that players see and
// hit, and adds the arc of the flight.
class OBThrowByZombie : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    using Vec3 = engine::Vec3;
    using List = std::vector<engine::Ref<OBThrowByZombie>>;
    DESCRIBED_NESTED_ENUM(ObjectThrowType, int, Stone = 1, Poison = 2, Anchor = 3, Container = 4)
    struct Manner {
        int numSmallStone = 0;     // the number of pieces into which the thing splits when it is shot down
        bool randomScale = false;  // each thing gets a random size
        bool showUI = false;       // a marker shows that players can shoot at the thing
    };

    static List& CurActivated();  // the things that are in the air now
    static List& obthrows();      // all things, also those that wait for their next throw
    static std::vector<engine::Ref<FastCollider>> InFlightOf(const ZombieBase& thrower);

    void PutInto(engine::SceneObject& hand);
    // `unbreakable` things can't be shot down. `mat` replaces the material of the thing; null keeps it.
    void Create(ZombieBase& attacker, double health, bool unbreakable,
                const engine::Ref<engine::Material>& mat = {});
    void ZombieThrow(IEnemyTarget* playerController, Vec3 fromPoint, Vec3 toPoint, const Manner& manner);
    void ZombieThrow(IEnemyTarget* playerController);       // without a flight: the thrower moves the thing
    void SlowMotion(float speed) { speedTweener = speed; }  // 1 for the usual speed of the flight
    void Drop();  // the thing falls out of the hand, and hurts nobody

    // `target` is the enemy at whose health bar the damage number appears; null for the thing itself.
    // `powerFirstBullet` is explained at PartHit.
    void Behit(Vec3 pointHitFast, double damage, DamageType damageType, IShowDmgTarget* target,
               bool powerFirstBullet);
    void BeHit() override {}              // a hit without an amount of damage does nothing
    void Touch(engine::Collider& other);  // some skills set up blockers, which destroy the thing
    // See RandomAmplitudeMove below.
    void Wobble(float amplitude, float frequency) {
        RandomAmplitudeMove = amplitude;
        RandomFrequenMove = frequency;
    }
    void ForceVulnerable() { isUnbreakable = false; }
    bool Destroyed() const { return currentHealth <= 0; }
    const engine::Ref<FastCollider>& GetThrowCollider() const { return fast; }

    void ReachPlayer();               // ends the flight, and hurts the player
    void ReachPlayerAndMakeDamage();  // hurts the player with a thing that the thrower moves
    void OBDead();                    // ends the throw: the thing bursts, or was destroyed in the hand
    void OBDead2();                   // ends the throw, but leaves the thing visible
    void DeadImmediate();             // the thing bursts, and never splits
    void DestroyByPhysic();           // the thing is knocked away instead of bursting
    void DestroyMe() { Object().Destroy(); }
    // Choose effects that show how the thing bursts. The first function's effect is used only once.
    void SetDestroyFx(engine::TemplateRef baseFx) { _baseDestroyFx = std::move(baseFx); }
    void SetDestroyFx(std::string baseFx) { _baseDestroyFxStr = std::move(baseFx); }
    void DespawnLastWeakpoint();                                           // removes the marker at once
    static Vec3 RandomPos(Vec3 target, const engine::SceneObject& arena);  // a place near the target

    bool BigTarget() const override { return false; }
    double OldCurTotalHP() const override { return health; }
    double TotalHP() const override { return health; }
    double CurTotalHP() const override { return currentHealth; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return obThrow; }
    float ScaleRate() const override { return 1; }

    // OnDead comes twice if the thing ends in the air, because OBDead and DeadImmediate both send it.
    engine::Event<OBThrowByZombie&> OnDead;
    engine::Event<OBThrowByZombie&> OnHitTarget;
    engine::Event<OBThrowByZombie&, int> OnSplit;  // asks the thrower to make so many pieces
    engine::Event<engine::SceneObject&, Vec3> OnDestroyFxShow;

    engine::Ref<ZombieBase> zombie;  // the thrower
    engine::Ref<engine::SceneObject> obThrow;
    ObjectThrowType type = ObjectThrowType::Stone;
    double damage = 100, health = 0, currentHealth = 0;
    float amountY = 0;       // a larger value makes the arc higher; see UsualArc in the source file
    float speed = 1;         // metres a second
    bool isActive = false;   // whether a throw is under way, from Create to its end
    bool HasThrown = false;  // the thing has left the hand
    bool isDead = false;     // the throw is over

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
    engine::Ref<engine::SceneObject> subObThrow;  // the child of `obThrow` that wobbles
    engine::Ref<engine::SceneObject> posEffect;   // the place of effects; `obThrow` by default
    engine::Ref<engine::SceneObject> markpoint;   // turns to the player, and shows him the flying thing
    engine::Ref<engine::SceneObject> customWeakpointParent;      // carries the marker; this object by default
    std::vector<engine::Ref<engine::SceneObject>> resetObjects;  // go back to their places before each throw
    engine::TemplateRef _baseWeakpoint;                          // the marker that shows where to shoot
    std::string nameEffectDestroyed;
    Vec3 vectorOffset_Target;  // from the given goal to the place where the thing really flies
    float _weakpointScale = 1;
    float amouttYDown = 0;                    // metres below the goal at which the arc ends
    float forceDrop = 100, forceDrop2 = 500;  // how hard the thing is knocked away: by a shot, and otherwise
    bool _useTrueDistance = false;     // the thing also reaches the player when it is near enough to him
    float _minDistanceToReach = 0.5f;  // metres that are near enough
    // With `useXAxis`, the flight curves to the left or right, and not upwards.
    bool useXAxis = false, useXLeft = true;
    float xAmountMul = 0.5f;  // metres to the side where the curve has the value 1
    engine::Curve xAxisCurve;
    bool useDOJump = false;  // the thing flies in a simple arc of the height `jumpPower`
    float jumpPower = 0;
    // How far and how fast the thing wobbles during the flight. An amplitude of -1 or 1 stands for no
    // wobbling, and 3 for 2 to 4 metres.
    float RandomAmplitudeMove = -1, RandomFrequenMove = 1;
    engine::Curve RandomAffectedCurve;  // a factor for the wobbling, from the start of the flight to the end

    std::vector<Vec3> resetObjectPositions;
    Vec3 cacheStartPos, cacheObThrowScale;
    engine::Rotation cacheStartRot;
    engine::Ref<FastCollider> fast;  // the shape that shots can hit

    // ---- State of the present throw
    // The target may be destroyed during the flight. Target() looks at `targetObject` to find out.
    IEnemyTarget* player = nullptr;
    engine::Ref<engine::SceneObject> targetObject;
    ZombieModel model = ZombieModel::None;
    engine::Ref<WeakpointUI> _weakpoint;
    engine::TemplateRef _baseDestroyFx;
    std::string _baseDestroyFxStr;
    std::vector<engine::Tween> tweens;
    engine::Subscription death;  // waits for the next frame, in which a thing without health ends its throw
    Vec3 cacheFromPoint, cacheToPoint;
    Vec3 originMoveVec;      // metres that the thing wobbles along each axis
    Vec3 lastPointBeHit;     // zero if no shot has hit the thing
    float speedTweener = 1;  // see SlowMotion
    int numSmallStone = 0;   // as in Manner
    bool isUnbreakable = false;
    bool cankill = false;  // the thing flies by itself, so that shots can destroy it
    bool reach = false;    // the thing has reached the player
};

}  // namespace Orvale
