/*
 * Turns an exploder into a burning runner once his health falls far enough, and sets off one gas
 * explosion per life. Both hit handlers end in ActiveRushAttack, which sets isActive, raises the
 * speed and deals him a fire hit. The blast comes from DeadDone, or from the end of the battle if
 * he is still acting. ResetLife clears isActive and explored for the next life.
 */
#include "effects/effect_pool_manager.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "player/player_controller.h"
#include "zombies/classic/zombie_exploder.h"
#include "zombies/kinds/bystanders.h"

namespace Orvale {

// Carries gas. Badly hurt, he catches fire and runs; his death ends in a blast.
class ZombieHazmatBurn final : public ZombieExploder {
    DESCRIBED(ZombieExploder)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::HazmatBurn; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::HumanBone; }
    bool IsBeyondFlinching() const override { return isActive; }

    void BeHit(PartHit hit) override {
        BeHitWithAllEffects(hit);
        ActiveRushAttack();
    }

    void BeHitSkill(SkillHit hit) override {
        ZombieExploder::BeHitSkill(hit);
        ActiveRushAttack();
    }

    void DeadDone(float) override {
        if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
        timeDestroying = 0;
        isActive = false;
        // How long the body stays after the blast is taken from RestOfRage; the length passed in
        // is not used.
        BoomExplore(RestOfRage());
    }

private:
    void OnCreate() override {
        ZombieExploder::OnCreate();
        DSystem::Events().AddEventHandler<&ZombieHazmatBurn::OnBattleEvent>(this);
    }

    void OnDestroy() override {
        // The handler is bound to this object, so it must be gone before the object is.
        DSystem::Events().RemoveEventHandler<&ZombieHazmatBurn::OnBattleEvent>(this);
    }

    void OnBattleEvent(const BattleEvent& event) {
        const bool hasEnded = event.BattleStateEvt == BattleEvent::BattleState::End;
        // The battle's end sets him off with no delay, but not when the player is leaving the
        // battle.
        if (hasEnded && IsActing() && !DSystem::instance()->IsExitBattle) BoomExplore(0);
    }

    bool IsUpright() const override { return true; }
    void ResetLife() override { isActive = explored = false; }
    void BlowUp() override { DieByOwnHand(); }
    // The limit itself counts: with 0.5 and a total of 200, he is badly hurt at 100.
    bool IsBadlyHurt() { return IsActing() && !isDead() && CurTotalHP() / totalHP <= activeHPPercent; }

    void ActiveRushAttack() {
        if (isActive || !IsBadlyHurt()) return;
        // Set before the fire hit below, so that another pass through here during that hit would
        // return at once.
        isActive = true;
        EffSmallExplosion->Play();
        // A rooted zombie keeps his speed for now; CheckRushAttack gives him the faster one when
        // the hold ends.
        if (!beingRoot) SetMoveSpeed(activeSpeed);
        // Calls the base version by name, so this hit doesn't come back through the override
        // above.
        ZombieBase::BeHit({.player = DSystem::instance()->player,
                           .damage = damage,
                           .beHitPart = ZombiePart::BodyBelow,
                           .pointHit = bodyPart->Position(),
                           .byFlameThrower = true});
    }

    void OnHeldNoLonger() override { CheckRushAttack(); }

    // A freeze or a root has set his speed back.
    void CheckRushAttack() {
        // Unlike ActiveRushAttack, this doesn't return when isActive is already set, because the
        // speed has to be given again after each hold.
        if (!IsBadlyHurt()) return;
        isActive = true;
        SetMoveSpeed(activeSpeed);
    }

    void BoomExplore(float staysFor) {
        // Death and the battle's end can both lead here in one life; the second call does nothing.
        if (std::exchange(explored, true)) return;
        colliderZb->SetEnabled(false);
        if (!boomExplore.empty())
            EffectPoolManager::instance()->SpawnEffAt(boomExplore, Position(), boomExploreScale);
        EffDeadExplosion->Play();
        Bystanders::GasExplosion(*this, rangeExplore, damageCoefficient);
        isDestroying = false;  // a fall has begun a slower removal
        RemoveAfter(staysFor);
    }

    float damageCoefficient = 1, activeHPPercent = 0.5f, activeSpeed = 3, boomExploreScale = 1;
    engine::Ref<engine::ParticleSystem> EffDeadExplosion, EffSmallExplosion;
    bool isActive = false, explored = false;
};
DESCRIBE(ZombieHazmatBurn, damageCoefficient, activeHPPercent, activeSpeed, boomExploreScale,
         EffDeadExplosion, EffSmallExplosion)

}  // namespace Orvale
