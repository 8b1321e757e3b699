#include "zombies/zombie_normal_new.h"

#include "battle/level/zombie_destination_limit.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "terms/effect_id.h"
#include "zombies/d_anim_param.h"

namespace Orvale {

// The snail glides over the ground. Now and then it withdraws into its shell, where nothing hurts it.
class ZombieSnail final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Snail; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        _isHide = false;
        sphereCollider->SetEnabled(false);
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        _moveEffect->SetActive(true);
        return hasStarted;
    }
    void Despawn(bool force) override {
        ZombieNormalNew::Despawn(force);
        _moveEffect->SetActive(false);
    }

    // ---- Its shell
    void OnHiding(bool hides) override {  // called when the snail withdraws, and when it comes out
        _isHide = hides;
        const float addPitch = engine::Random::Range(-0.1f, 0.1f);
        Sound(hides ? EffectID::SnailRetrieve : EffectID::SnailAppear, addPitch);
    }
    bool IsHide() const { return _isHide; }
    bool IsOutOfReach() const override { return IsHide(); }
    bool IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3) override {
        return IsHide() || part.IsProtected();
    }
    void BeHit(PartHit hit) override {
        if (!_isHide) ZombieNormalNew::BeHit(std::move(hit));
    }
    void BeHitSkill(SkillHit hit) override {
        if (!_isHide) ZombieNormalNew::BeHitSkill(hit);
    }
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* detector,
                               Vec3 hitPoint) override {
        if (!_isHide && detector && detector->part == ZombiePart::Head)
            ZombieNormalNew::CheckBloodyBulletHole(player, detector, hitPoint);
    }
    // The only point at which blasts look for the snail.
    void ListDetectExplosion() override { listDetectExplosion = {&Object()}; }
    // The box of its collider always stays as its template says.
    void SetBoxCollierDefault() override {}
    void SetBoxCollierLostLeg() override {}
    void UpdateBoxCollierCenter() override {}
    void RestoreBoxCollierCenter() override {}

    // ---- How it moves
    bool IsTargetReached(bool) override {
        constexpr float kBeyondRange = 0.3f;  // metres
        return curDistanceToTarget < GetAttackRange() + kBeyondRange;
    }
    // The mark that the snail's attack leaves on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::RushAttack; }
    void UpdateDestination() override {
        ZombieNormalNew::UpdateDestination();
        const Vec3 heading = NewAgent->Velocity();
        if (heading != Vec3{}) desRot = engine::Rotation::Look(heading);
    }
    // Turns towards the player, even if the target is something else. ZombieDestinationLimit is a circle
    // around him, from which enemies attack.
    void UpdateLookAtTarget(bool, float counter, bool) override {
        const Vec3 player = ZombieDestinationLimit::Instance()->Position();
        const engine::Rotation goal = engine::Rotation::Look(GetHorizontalDir(player));
        desRot = Lerp(desRot, goal, engine::Clamp01(counter));
    }

    // ---- Its death, which looks like that of a toad
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetBool(DAnimParam::IsDead, true);
        EffectPoolManager::instance()->SpawnEffAt("Effects/Ef_ZombieToadExplosion_01", Position());
        StopAndDie(part, skill, strength, skillType);
    }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    // The snail has no ragdoll. A blast flings its shell, which rolls on like a ball.
    void MakeRagdoll(Vec3 force, Vec3 pointHit) override {
        sphereCollider->SetEnabled(true);
        rigidbody->SetKinematic(false);
        rigidbody->SetGravity(true);
        rigidbody->ApplyForceAt(pointHit, force);
    }

    engine::Ref<engine::SphereCollider> sphereCollider;  // only used while the shell rolls
    ObjectRef _moveEffect;                               // the trail of slime

private:
    bool _isHide = false;  // whether the snail is in its shell
};
DESCRIBE(ZombieSnail, sphereCollider, _moveEffect)

}  // namespace Orvale
