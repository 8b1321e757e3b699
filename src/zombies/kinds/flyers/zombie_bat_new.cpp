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

// Stays at the bat's mouth and is stretched to reach the target. Its look is `ScaleBias` metres long.
class BatSonicWave final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        Object().SetLocalScale({1, 1, Distance(from, des) / ScaleBias});
        des = from;
        return 0.5f;
    }

    float ScaleBias = 6;
};
DESCRIBE(BatSonicWave, ScaleBias)

// Hovers, draws breath for a while and screams. A hit breaks that off, and stops even a wave that is under
// way.
class ZombieBatNew final : public HoveringZombie {
    DESCRIBED(HoveringZombie)
public:
    float TimeDissolve() const override { return 1; }
    void ListDetectExplosion() override {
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
    void BeginAttackLoop() override {
        SetBool(DAnimParam::IsAttackLoop, true);
        BatSonicWaveRef->Recall();
        ParAttackLoop->Object().SetActive(true);
        ParAttackLoop->Play();
        counterTimeAttackLoop = TimeAttackLoop;
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
    }
    void OnAttackLoop(float time) {
        if ((counterTimeAttackLoop -= time) <= 0) SetBool(DAnimParam::IsAttackLoop, false);
    }
    void ActiveEffectAttackDone() {
        Sound(EffectID::trafficPoliceScream, engine::Random::Range(-0.1f, 0.1f));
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
        SetPosition(place);  // it does not step back
    }

    // ---- Hits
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
        Despawn(false);
    }

private:
    bool IsHalted() override { return GetBool(DAnimParam::IsBehit); }
    void Hover() override {
        Drift(0);
        TurnTowards(GetTargetPosition() - Position(), 1);
    }
    void Flinch() {
        if (cacheCurHPTriggerBehit - CurTotalHP() <
            GunSystem::instance()->LastPowerMissionNeeded * PercentTriggerBehit)
            return;
        SetBool(DAnimParam::IsBehit, true);
        cacheCurHPTriggerBehit = CurTotalHP();
    }
    void OnDestroy() override {
        if (BatSonicWaveRef) BatSonicWaveRef->Object().Destroy();
        HoveringZombie::OnDestroy();
    }

    float TimeAttackLoop = 1;
    float PercentTriggerBehit = 0;  // of the mission's gun power, which it must lose to flinch
    engine::Ref<engine::ParticleSystem> ParAttackLoop;
    engine::Ref<BatSonicWave> BatSonicWaveRef;

    double cacheCurHPTriggerBehit = 0;
    float counterTimeAttackLoop = 0;
};
DESCRIBE(ZombieBatNew, TimeAttackLoop, PercentTriggerBehit, ParAttackLoop, BatSonicWaveRef)

class BatOnAttackLoop : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->BeginAttackLoop(); }
    void Frame(float) override {
        if (animator->Speed() > 0) zombie->OnAttackLoop(engine::Time::Delta());
    }
};
DESCRIBE(BatOnAttackLoop)

class BatOnAttackDone : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ActiveEffectAttackDone();
        zombie->ResetAttackTimer();
    }
};
DESCRIBE(BatOnAttackDone)

class BatOnBehit : public ZombieStateBehaviour<ZombieBatNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->OnCancelledAttack(); }
    void Exit() override { zombie->SetBool(DAnimParam::IsBehit, false); }
};
DESCRIBE(BatOnBehit)

}  // namespace Orvale
