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

// The base class of the enemies in hazmat suits. The effects of a bullet, such as ice or poison, work on them
// even if the bullet itself does no damage.
class SuitedZombie : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        ZombieNormalNew::BeHit(hit);
        if (checkEffectOnZb || isDead()) return;  // checkEffectOnZb: the effects have worked already
        // There are cards that make the first bullet of a clip stronger. They work only if a part was hit.
        hit.powerFirstBullet = hit.zombiePartDetectOnHit != nullptr;
        hit.zombiePartDetectOnHit = nullptr;
        BulletHitZombie(hit);
    }
};
DESCRIBE(SuitedZombie)

// Only shots at his head hurt this hazmat, because his template makes all other parts `NonHit`. So only the
// head gets bullet holes, and aiming helps pick only the head.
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

    // Two functions have this name. The first tells whether a part may be aimed at, and the second adds the
    // places to aim at to a list.
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return part.part == ZombiePart::Head;
    }
    void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) override {
        colliders.push_back(headCollider);
    }
    PartRef GetRandomHitPart(float) override { return headPart; }
};
DESCRIBE(ZombieHazmatNew)

// The burning hazmat first walks. When he has lost enough health, he catches fire and runs. In the code he is
// then active. When he dies, he explodes, and hurts everybody near him.
class ZombieHazmatBurnNew final : public SuitedZombie {
    DESCRIBED(SuitedZombie)
public:
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        SuitedZombie::Init(zombieid, biasHealth, egg, wave);
        myRagdollState = RagdollState::None;  // this enemy leaves no body that could fall
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        moveSuperType = MoveSuperType::Walk;
        SetActivated(false);
        return SuitedZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    // Other enemies walk or run depending on their speed. He runs only when he is active, however fast he is.
    void ApplyMoveSpeed(bool) override {
        if (isActive) moveSpeed = std::max(moveSpeed, activeSpeed);
        SetAgentSpeed();
        constexpr int kIdleTypes = 3;
        idleType = IdleType{engine::Random::Range(0, kIdleTypes)};
        SetChoice(DAnimParam::IdleType, idleType);
    }
    void SetAgentSpeed() override {
        SetChoice(DAnimParam::MoveSuperType, moveSuperType);
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);  // the agent moves him, not his clip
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
        Despawn(/*force=*/true);
    }

private:
    bool IsHurtEnough() { return !isDead() && CurTotalHP() / totalHP <= activeHPPercent; }
    void SetActivated(bool value) {
        isActive = value;
        EffSmallExplosion->SetActive(value);
    }
    void OnHeldNoLonger() override { CheckRushAttack(); }  // after a freeze, or when roots let go of him

    // Called after each hit. The first time that he is hurt enough, he catches fire and runs.
    void ChangeMoveSuperType() {
        if (moveSuperType != MoveSuperType::Walk || isActive || !IsHurtEnough()) return;
        SetActivated(true);
        // A hit as by a flame thrower sets him on fire. This hit has the damage of his own blows. It calls
        // this function again, which then does nothing.
        BeHit({.player = GameHub::instance()->player,
               .damage = damage,
               .beHitPart = ZombiePart::BodyBelow,
               .pointHit = bodyPart->Position(),
               .byFlameThrower = true});
        moveSuperType = MoveSuperType::Run;
        // The skill WildLotus holds him with roots. CheckRushAttack lets him run when they are gone.
        if (!zombieSbApEffControl->Carries(Skill_Type::WildLotus)) SetMoveSpeed(activeSpeed);
    }
    void CheckRushAttack() {
        if (!IsHurtEnough()) return;
        SetActivated(true);
        moveSuperType = MoveSuperType::Run;
        SetMoveSpeed(activeSpeed);
    }

    float damageCoefficient = 1;  // the explosion takes this many times his full health from enemies near him
    float activeHPPercent = 0;    // the part of his health at which he catches fire, from 0 to 1
    float activeSpeed = 0;        // metres a second while he burns
    float rangeExplore = 0;       // metres that the explosion reaches
    float boomExploreScale = 1;   // the size of the effect `boomExplore`
    std::string boomExplore, EffDeadExplosion;  // the two effects of the explosion
    ObjectRef EffSmallExplosion;                // no explosion: the flames on his back while he is active
    bool isActive = false;                      // whether he burns and runs
};
DESCRIBE(ZombieHazmatBurnNew, damageCoefficient, activeHPPercent, activeSpeed, rangeExplore, boomExploreScale,
         boomExplore, EffDeadExplosion, EffSmallExplosion)

class OnHazmatBurnDead : public ZombieStateBehaviour<ZombieHazmatBurnNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->BoomExplore(); }
    void Frame(float progress) override {
        constexpr float kVanishes = 0.05f;  // a part of the clip; the explosion hides how he vanishes
        if (moment.ComesNow(progress >= kVanishes)) zombie->DeadDone();
    }
};
DESCRIBE(OnHazmatBurnDead)

}  // namespace Orvale
