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

// Now and then it withdraws into its shell, where nothing hurts it.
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
    void OnHiding(bool hides) override {
        _isHide = hides;
        Sound(hides ? EffectID::SnailRetrieve : EffectID::SnailAppear, engine::Random::Range(-0.1f, 0.1f));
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
    void ListDetectExplosion() override { listDetectExplosion = {&Object()}; }
    void SetBoxCollierDefault() override {}
    void SetBoxCollierLostLeg() override {}
    void UpdateBoxCollierCenter() override {}
    void RestoreBoxCollierCenter() override {}

    // ---- Its way
    bool IsTargetReached(bool) override { return curDistanceToTarget < GetAttackRange() + 0.3f; }
    AnimAttackType GetAttackType() override { return AnimAttackType::RushAttack; }
    void UpdateDestination() override {
        ZombieNormalNew::UpdateDestination();
        if (const Vec3 heading = NewAgent->Velocity(); heading != Vec3{})
            desRot = engine::Rotation::Look(heading);
    }
    void UpdateLookAtTarget(bool, float counter, bool) override {
        desRot = Lerp(
            desRot, engine::Rotation::Look(GetHorizontalDir(ZombieDestinationLimit::Instance()->Position())),
            engine::Clamp01(counter));
    }

    // ---- Its death
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetBool(DAnimParam::IsDead, true);
        EffectPoolManager::instance()->SpawnEffAt("Effects/Ef_ZombieToadExplosion_01", Position());
        StopAndDie(part, skill, strength, skillType);
    }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}
    void MakeRagdoll(Vec3 force, Vec3 pointHit) override {
        sphereCollider->SetEnabled(true);
        rigidbody->SetKinematic(false);
        rigidbody->SetGravity(true);
        rigidbody->ApplyForceAt(pointHit, force);
    }

    engine::Ref<engine::SphereCollider> sphereCollider;  // on which a flung shell rolls
    ObjectRef _moveEffect;

private:
    bool _isHide = false;
};
DESCRIBE(ZombieSnail, sphereCollider, _moveEffect)

}  // namespace Orvale
