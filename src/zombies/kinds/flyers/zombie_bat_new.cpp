#include "battle/props/obstacle_base.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "guns/gun_system.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/flyers/hovering_zombie.h"
#include "zombies/kinds/returning_shot.h"

namespace Orvale {

// The scream of a bat, as a visible wave. The wave doesn't fly: it stays at the bat's mouth, is stretched to
// the target, and hurts him after half a second. At scale 1 the wave is `ScaleBias` metres long.
class BatSonicWave final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        constexpr float kSecondsUntilHit = 0.5f;
        Object().SetLocalScale({1, 1, Distance(from, des) / ScaleBias});
        des = from;
        return kSecondsUntilHit;
    }

    float ScaleBias = 6;
};
DESCRIBE(BatSonicWave, ScaleBias)

// The bat hovers in front of the player. To attack, it draws breath for a moment and then screams. If the
// player takes enough of its health, it flinches. Then it stops drawing breath, and a scream that has not
// hurt him yet never will.
class ZombieBatNew final : public HoveringZombie {
    DESCRIBED(HoveringZombie)
public:
    float TimeDissolve() const override { return 1; }  // seconds
    void ListDetectExplosion() override {              // the bones at which explosions hit it
        for (const char* bone : {"Chest", "Head", "WingL", "WingTipL", "WingR", "WingTipR"})
            listDetectExplosion.push_back(GetBoneTransform(bone));
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = HoveringZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        cacheCurHPTriggerBehit = CurTotalHP();
        DeactiveEffect();
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        return hasStarted;
    }

    // ---- The attack
    void CheckAttackSpeed() override {
        attackTimer -= engine::Time::Delta();
        SetBool(DAnimParam::IsCanAttack, attackTimer <= 0 && !BatSonicWaveRef->IsPlaying());
    }
    void BeginAttackLoop() override {  // begins to draw breath
        SetBool(DAnimParam::IsAttackLoop, true);
        BatSonicWaveRef->Recall();
        ParAttackLoop->Object().SetActive(true);
        ParAttackLoop->Play();
        counterTimeAttackLoop = TimeAttackLoop;
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
    }
    void OnAttackLoop(float time) {
        counterTimeAttackLoop -= time;
        if (counterTimeAttackLoop <= 0) SetBool(DAnimParam::IsAttackLoop, false);
    }
    void ActiveEffectAttackDone() {  // screams
        Sound(EffectID::trafficPoliceScream, /*addPitch=*/engine::Random::Range(-0.1f, 0.1f));
        ParAttackLoop->Object().SetActive(false);
        BatSonicWaveRef->Play(*this, ParAttackLoop->Position(), *GetTarget());
    }
    void DeactiveEffect() {
        ParAttackLoop->Object().SetActive(false);
        BatSonicWaveRef->Recall();
    }
    void OnCancelledAttack() { DeactiveEffect(); }
    void AttackObstacle(ObstacleBase& obstacle) override {
        const Vec3 place = Position();
        HoveringZombie::AttackObstacle(obstacle);
        SetPosition(place);  // the base class has moved it back from the obstacle
    }

    // ---- Hits. Both functions are called in place of the usual flinches, after a shot and after a skill.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override {
        beHitPart.clear();
        Flinch();
    }
    void SetAnimBehitSkill(Skill_Type, bool) override { Flinch(); }
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetMovingState(MyMovingState::Dead);
        DeactiveEffect();
        HoveringZombie::Dead(part, skill, strength, skillType);
        Despawn(/*force=*/false);
    }

private:
    bool IsHalted() override { return GetBool(DAnimParam::IsBehit); }
    void Hover() override {
        constexpr float kTurnTime = 1;  // seconds
        Drift(/*lift=*/0);
        TurnTowards(GetTargetPosition() - Position(), kTurnTime);
    }
    // Flinches if the bat has lost enough health since its last flinch. How much is enough grows with the gun
    // power that the mission asks for, so the bat flinches equally often in all missions.
    void Flinch() {
        const double lost = cacheCurHPTriggerBehit - CurTotalHP();
        const double enough = GunSystem::instance()->LastPowerMissionNeeded * PercentTriggerBehit;
        if (lost < enough) return;
        SetBool(DAnimParam::IsBehit, true);
        cacheCurHPTriggerBehit = CurTotalHP();
    }
    void OnDestroy() override {
        if (BatSonicWaveRef) BatSonicWaveRef->Object().Destroy();
        HoveringZombie::OnDestroy();
    }

    float TimeAttackLoop = 1;       // seconds that the bat draws breath
    float PercentTriggerBehit = 0;  // the loss of health for a flinch, as a part of the mission's gun power
    engine::Ref<engine::ParticleSystem> ParAttackLoop;  // shows while it draws breath
    engine::Ref<BatSonicWave> BatSonicWaveRef;

    double cacheCurHPTriggerBehit = 0;  // the bat's health at the last flinch
    float counterTimeAttackLoop = 0;    // seconds until it screams
};
DESCRIBE(ZombieBatNew, TimeAttackLoop, PercentTriggerBehit, ParAttackLoop, BatSonicWaveRef)

// The bat draws breath.
class BatOnAttackLoop : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->BeginAttackLoop(); }
    void Frame(float) override {
        if (animator->Speed() > 0) zombie->OnAttackLoop(engine::Time::Delta());
    }
};
DESCRIBE(BatOnAttackLoop)

// The bat screams.
class BatOnAttackDone : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ActiveEffectAttackDone();
        zombie->ResetAttackTimer();
    }
};
DESCRIBE(BatOnAttackDone)

// The bat flinches.
class BatOnBehit : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->OnCancelledAttack(); }
    void Exit() override { zombie->SetBool(DAnimParam::IsBehit, false); }
};
DESCRIBE(BatOnBehit)

}  // namespace Orvale
