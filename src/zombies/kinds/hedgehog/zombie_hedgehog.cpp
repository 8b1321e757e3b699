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

// A spike that flies at the player's eye. So that a volley doesn't end in a single point, each spike lands at
// a random place on a ring around the eye. Only the first spike of a volley hurts him.
class HedgehogSpike final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        const engine::Rotation rolled =
            Turn() * engine::Rotation::Euler(0, 0, engine::Random::Range(0.0f, 360.0f));
        des += rolled.Up() * subDistance;  // for spikes, `subDistance` is the radius of the ring
        Object().LookAt(des);
        return Distance(from, des) / Speed;
    }
    void Arrive(ZombieNormalNew& shooter) override;
};
DESCRIBE(HedgehogSpike)

// The hedgehog walks for some seconds and then curls up for some seconds, in turn. While it is curled up,
// guns don't hurt it, and it answers shots with a volley of spikes.
class ZombieHedgehog final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, Move, Def, TargetReached };  // Def: curled up

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Hedgehog; }
    // The spikes leave the marks of bullets on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::Gun; }
    int IndexMainRigidbody() const override { return 0; }
    bool CCImmune() override { return false; }  // skills can hold it even while it is curled up
    bool IsOutOfReach() const override { return myState == MyState::Def; }
    void Explode(ZombiePart) override {}  // the hedgehog can't lose its head or a leg

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetAgentEnable(true);
        myState = MyState::None;  // so that SetMyState begins anew
        SetMyState(MyState::Move);
        return true;
    }

    void SetMyState(MyState state) {
        const bool isNew = state != myState;
        myState = state;
        if (!isNew) return;
        SetAgentIsStopped(state != MyState::Move);
        if (state == MyState::TargetReached) return;
        counter = 0;
        counterReflect = 0;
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
        constexpr float kHit = 0.38f, kNoSecondHit = 0;  // parts of the clip
        SetAgentIsStopped(true);
        return {kHit, kNoSecondHit};
    }

    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        if (!hit.gunDmg || !Reflects()) ZombieSpecialNew::BeHit(hit);
    }
    void BeHitSkill(SkillHit hit) override {
        hit.gunDmg = IsGunfire(hit);  // small grenades and rockets count as gunfire, too
        if (!hit.gunDmg || !Reflects()) ZombieSpecialNew::BeHitSkill(hit);
    }
    void ReflectDone() {  // a volley has arrived
        const double usualDamage = damage;
        damage = DamageReflect;
        AttackDone();
        damage = usualDamage;
    }

    // A stun must also stop the clip of a curled-up hedgehog. So the hedgehog is frozen until the stun ends.
    void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                              const ObjectRef& stunEffect) override {
        ZombieSpecialNew::LockZombieInDuration(seconds, std::move(callback), useStun, stunEffect);
        if (myState == MyState::Def) FreezeZombie("stun", /*stunEffect=*/nullptr);
    }
    void UnlockZombie() override {
        ZombieSpecialNew::UnlockZombie();
        if (myState == MyState::Def) UnfreezeZombie("stun");
    }

private:
    // When the time of a state is over, the parameter `InBlockStep` tells the animator to curl the hedgehog
    // up or to uncurl it. The behaviours at the end of this file then change the state.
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

    // Whether the shot does nothing because the hedgehog is curled up. If the last volley is long enough ago,
    // the shot also starts a new volley.
    bool Reflects() {
        if (myState != MyState::Def || !IsLiving()) return false;
        if (counterReflect <= 0) ActiveEffectAttackDone();
        return true;
    }
    void ActiveEffectAttackDone() {  // shoots a volley
        constexpr EffectID kSpikeFlies{1147};
        constexpr float kVolume = 0.25f;
        counterReflect = TimeReflectCountdown;
        for (int i = 0; i < number; ++i) {
            FreeSpike().Play(*this, bodyPart->Position(), GameHub::instance()->player->mainCamera->Object(),
                             delay * static_cast<float>(i));
            SoundManager::instance()->PlayAudio2D(kSpikeFlies, kVolume);
        }
    }
    HedgehogSpike& FreeSpike() {
        for (const auto& spike : hedgehogSpikes)
            if (!spike->IsPlaying()) return *spike;
        const ObjectRef copy = engine::SceneObject::Clone(hedgehogSpikes.front()->Object(), &Object());
        return *hedgehogSpikes.emplace_back(copy->Get<HedgehogSpike>());
    }

    float TimeMove = 5, TimeDef = 5;  // seconds that it walks, and that it is curled up
    // The template has at least one spike. More are copied from the first when they are needed.
    std::vector<engine::Ref<HedgehogSpike>> hedgehogSpikes;
    int number = 1;                     // the number of spikes in a volley
    float delay = 0;                    // seconds from one spike of a volley to the next
    float TimeReflectCountdown = 0.2f;  // the shortest time between two volleys, in seconds
    double DamageReflect = 3;           // the damage of a whole volley

    MyState myState = MyState::None;
    float counter = 0;         // seconds in the state Move or Def
    float counterReflect = 0;  // seconds until it may shoot another volley
};
DESCRIBE(ZombieHedgehog, TimeMove, TimeDef, hedgehogSpikes, number, delay, TimeReflectCountdown,
         DamageReflect)

void HedgehogSpike::Arrive(ZombieNormalNew& shooter) {
    const bool isFirstOfVolley = delay <= 0;  // only the first spike flies without a delay
    if (isFirstOfVolley) shooter.Get<ZombieHedgehog>()->ReflectDone();
}

namespace {

// Curls the hedgehog up, or uncurls it if `curls` is false. While it is curled up, nothing makes it flinch.
void CurlUp(ZombieHedgehog& hedgehog, bool curls) {
    hedgehog.SetBool(DAnimParam::IsLockBehit, curls);
    hedgehog.SetBool(DAnimParam::IsLockBehitSkill, curls);
    hedgehog.SetMyState(curls ? ZombieHedgehog::MyState::Def : ZombieHedgehog::MyState::Move);
    hedgehog.Sound(EffectID::hedgehogAttack, /*addPitch=*/engine::Random::Range(-0.3f, 0.3f));
}

}  // namespace

class OnHedgehogBeginDef : public ZombieStateBehaviour<ZombieHedgehog> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { CurlUp(*zombie, /*curls=*/true); }
};
DESCRIBE(OnHedgehogBeginDef)

class OnHedgehogEndDef : public ZombieStateBehaviour<ZombieHedgehog> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { CurlUp(*zombie, /*curls=*/false); }
};
DESCRIBE(OnHedgehogEndDef)

}  // namespace Orvale
