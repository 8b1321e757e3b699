#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/bystanders.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

// In a suit. What a bullet brings along, such as ice or poison, works even where the bullet does nothing.
class SuitedZombie : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        ZombieNormalNew::BeHit(hit);
        if (checkEffectOnZb || isDead()) return;
        const bool metPart = std::exchange(hit.zombiePartDetectOnHit, nullptr) != nullptr;
        hit.powerFirstBullet = metPart;  // what meets a part may set off the cards for first bullets
        BulletHitZombie(hit);
    }
};
DESCRIBE(SuitedZombie)

// Only his head counts: the template makes all other parts NonHit.
class ZombieHazmatNew final : public SuitedZombie {
    DESCRIBED(SuitedZombie)
public:
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* detector,
                               Vec3 hitPoint) override {
        if (detector && detector->part == ZombiePart::Head)
            SuitedZombie::CheckBloodyBulletHole(player, detector, hitPoint);
    }
    bool CanPushBack() override { return true; }
    bool IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3) override { return part.IsProtected(); }

    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return part.part == ZombiePart::Head;
    }
    void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) override {
        colliders.push_back(headCollider);
    }
    PartRef GetRandomHitPart(float) override { return headPart; }
};
DESCRIBE(ZombieHazmatNew)

// Catches fire and runs when he is hurt enough, and explodes at his death.
class ZombieHazmatBurnNew final : public SuitedZombie {
    DESCRIBED(SuitedZombie)
public:
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        SuitedZombie::Init(zombieid, biasHealth, egg, wave);
        myRagdollState = RagdollState::None;
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        moveSuperType = MoveSuperType::Walk;
        SetActivated(false);
        return SuitedZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    void ApplyMoveSpeed(bool) override {
        if (isActive) moveSpeed = std::max(moveSpeed, activeSpeed);
        SetAgentSpeed();
        idleType = IdleType{engine::Random::Range(0, 3)};
        SetChoice(DAnimParam::IdleType, idleType);
    }
    void SetAgentSpeed() override {
        SetChoice(DAnimParam::MoveSuperType, moveSuperType);
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);
    }

    using ZombieBase::BeHit, ZombieBase::Dead, ZombieBase::DeadDone;
    void BeHit(PartHit hit) override {
        SuitedZombie::BeHit(std::move(hit));
        ChangeMoveSuperType();
    }
    void BeHitSkill(SkillHit hit) override {
        SuitedZombie::BeHitSkill(std::move(hit));
        ChangeMoveSuperType();
    }
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        DieByClip(part, skill, strength, skillType);
    }

    void BoomExplore() {
        colliderZb->SetEnabled(false);
        EffectPoolManager& effects = *EffectPoolManager::instance();
        effects.SpawnEffAt(boomExplore, Position(), boomExploreScale);
        effects.SpawnEffAt(EffDeadExplosion, bodyPart->Position());
        Bystanders::GasExplosion(*this, rangeExplore, damageCoefficient);
    }
    void DeadDone() {
        SetActivated(false);
        Despawn(true);
    }

private:
    bool IsHurtEnough() { return !isDead() && CurTotalHP() / totalHP <= activeHPPercent; }
    void SetActivated(bool value) { EffSmallExplosion->SetActive(isActive = value); }
    void OnHeldNoLonger() override { CheckRushAttack(); }

    void ChangeMoveSuperType() {
        if (moveSuperType != MoveSuperType::Walk || isActive || !IsHurtEnough()) return;
        SetActivated(true);
        BeHit({.player = GameHub::instance()->player,
               .damage = damage,
               .beHitPart = ZombiePart::BodyBelow,
               .pointHit = bodyPart->Position(),
               .byFlameThrower = true});
        moveSuperType = MoveSuperType::Run;
        if (!zombieSbApEffControl->Carries(Skill_Type::WildLotus)) SetMoveSpeed(activeSpeed);
    }
    void CheckRushAttack() {
        if (!IsHurtEnough()) return;
        SetActivated(true);
        moveSuperType = MoveSuperType::Run;
        SetMoveSpeed(activeSpeed);
    }

    float damageCoefficient = 1, activeHPPercent = 0, activeSpeed = 0, rangeExplore = 0, boomExploreScale = 1;
    std::string boomExplore, EffDeadExplosion;
    ObjectRef EffSmallExplosion;  // the flames on his back
    bool isActive = false;
};
DESCRIBE(ZombieHazmatBurnNew, damageCoefficient, activeHPPercent, activeSpeed, rangeExplore, boomExploreScale,
         boomExplore, EffDeadExplosion, EffSmallExplosion)

class OnHazmatBurnDead : public ZombieStateBehaviour<ZombieHazmatBurnNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->BoomExplore(); }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= 0.05f)) zombie->DeadDone();
    }
};
DESCRIBE(OnHazmatBurnDead)

}  // namespace Orvale
