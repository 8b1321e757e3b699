#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/prowler.h"
#include "zombies/kinds/returning_shot.h"

namespace Orvale {

// Lands somewhere on a ring around the eye. Only the first of a volley hurts.
class HedgehogSpike final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        const engine::Rotation across =
            Turn() * engine::Rotation::Euler(0, 0, engine::Random::Range(0.0f, 360.0f));
        des += across.Up() * subDistance;
        Object().LookAt(des);
        return Distance(from, des) / Speed;
    }
    void Arrive(ZombieNormalNew& shooter) override;
};
DESCRIBE(HedgehogSpike)

// Walks and curls up in turn. Curled up, it takes nothing from guns and answers each shot with spikes.
class ZombieHedgehog final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, Move, Def, TargetReached };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Hedgehog; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Gun; }
    int IndexMainRigidbody() const override { return 0; }
    bool CCImmune() override { return false; }
    bool IsOutOfReach() const override { return myState == MyState::Def; }
    void Explode(ZombiePart) override {}

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetAgentEnable(true);
        myState = MyState::None;
        SetMyState(MyState::Move);
        return true;
    }

    void SetMyState(MyState state) {
        if (std::exchange(myState, state) == state) return;
        SetAgentIsStopped(state != MyState::Move);
        if (state == MyState::TargetReached) return;
        counter = counterReflect = 0;
        SetBool(DAnimParam::InBlockStep, state == MyState::Def);
        if (state != MyState::Move) return;
        if (!beingFrozen) animator->SetSpeed(animSpeed);
        UpdateDestination();
    }
    void SetIsTargetReached(bool value) override {
        ZombieSpecialNew::SetIsTargetReached(value);
        if (value) SetMyState(MyState::TargetReached);
    }
    engine::Vec2 SetAnimAttack() override {
        SetAgentIsStopped(true);
        return {0.38f, 0};
    }

    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        if (!hit.gunDmg || !Reflects()) ZombieSpecialNew::BeHit(hit);
    }
    void BeHitSkill(SkillHit hit) override {
        hit.gunDmg = IsGunfire(hit);
        if (!hit.gunDmg || !Reflects()) ZombieSpecialNew::BeHitSkill(hit);
    }
    void ReflectDone() {
        const double usual = std::exchange(damage, DamageReflect);
        AttackDone();
        damage = usual;
    }

    void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                              const ObjectRef& stunEffect) override {
        ZombieSpecialNew::LockZombieInDuration(seconds, std::move(callback), useStun, stunEffect);
        if (myState == MyState::Def) FreezeZombie("stun", nullptr);
    }
    void UnlockZombie() override {
        ZombieSpecialNew::UnlockZombie();
        if (myState == MyState::Def) UnfreezeZombie("stun");
    }

private:
    // "InBlockStep" asks the controller to curl it up or to uncurl it.
    void OnFrame() override {
        ZombieSpecialNew::OnFrame();
        const bool isCurled = myState == MyState::Def;
        if (!IsActing() || !IsLiving() || (!isCurled && myState != MyState::Move)) return;
        counterReflect -= engine::Time::Delta();
        if (!beingSlow && !beingFrozen) counter += engine::Time::Delta();
        if (counter >= (isCurled ? TimeDef : TimeMove)) SetBool(DAnimParam::InBlockStep, !isCurled);
    }
    void OnDestroy() override {
        ZombieSpecialNew::OnDestroy();
        for (const auto& spike : hedgehogSpikes)
            if (spike) spike->Object().Destroy();
    }

    bool Reflects() {
        if (myState != MyState::Def || !IsLiving()) return false;
        if (counterReflect <= 0) ActiveEffectAttackDone();
        return true;
    }
    void ActiveEffectAttackDone() {
        constexpr EffectID kSpikeFlies{1147};
        counterReflect = TimeReflectCountdown;
        for (int i = 0; i < number; ++i) {
            FreeSpike().Play(*this, bodyPart->Position(), GameHub::instance()->player->mainCamera->Object(),
                             delay * static_cast<float>(i));
            SoundManager::instance()->PlayAudio2D(kSpikeFlies, 0.25f);
        }
    }
    HedgehogSpike& FreeSpike() {
        for (const auto& spike : hedgehogSpikes)
            if (!spike->IsPlaying()) return *spike;
        const ObjectRef copy = engine::SceneObject::Clone(hedgehogSpikes.front()->Object(), &Object());
        return *hedgehogSpikes.emplace_back(copy->Get<HedgehogSpike>());
    }

    float TimeMove = 5, TimeDef = 5;
    std::vector<engine::Ref<HedgehogSpike>> hedgehogSpikes;  // at least one
    int number = 1;                                          // of spikes in a volley
    float delay = 0;                                         // from each to the next
    float TimeReflectCountdown = 0.2f;
    double DamageReflect = 3;

    MyState myState = MyState::None;
    float counter = 0, counterReflect = 0;
};
DESCRIBE(ZombieHedgehog, TimeMove, TimeDef, hedgehogSpikes, number, delay, TimeReflectCountdown,
         DamageReflect)

void HedgehogSpike::Arrive(ZombieNormalNew& shooter) {
    if (delay <= 0) shooter.Get<ZombieHedgehog>()->ReflectDone();
}

namespace {

void CurlUp(ZombieHedgehog& hedgehog, bool curls) {
    hedgehog.SetBool(DAnimParam::IsLockBehit, curls);
    hedgehog.SetBool(DAnimParam::IsLockBehitSkill, curls);
    hedgehog.SetMyState(curls ? ZombieHedgehog::MyState::Def : ZombieHedgehog::MyState::Move);
    hedgehog.Sound(EffectID::hedgehogAttack, engine::Random::Range(-0.3f, 0.3f));
}

}  // namespace

class OnHedgehogBeginDef : public ZombieStateBehaviour<ZombieHedgehog> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { CurlUp(*zombie, true); }
};
DESCRIBE(OnHedgehogBeginDef)

class OnHedgehogEndDef : public ZombieStateBehaviour<ZombieHedgehog> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { CurlUp(*zombie, false); }
};
DESCRIBE(OnHedgehogEndDef)

}  // namespace Orvale
