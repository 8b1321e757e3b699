#include <deque>

#include "core/gradient_hdr.h"
#include "core/material_helper.h"
#include "core/util/geometry.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/prowler.h"
#include "zombies/kinds/thrown_ring.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// The inferno hazmat has two attacks. He throws burning things at the player. Besides, each hit by a gun
// charges him: he swells and glows. When he is fully charged, he turns to the player and answers with a blast
// of flame. The charge goes down by itself, so slow fire never fills it.
class ZombieHazmatInfernoNew final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        life = {};
        const bool hasStarted = BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        ShowCharge();
        return hasStarted;
    }

    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override {
        if (hit.gunDmg) Charge();
        BurstingZombie::BeHit(std::move(hit));
    }
    void BeHitSkill(SkillHit hit) override {
        hit.gunDmg = IsGunfire(hit);  // small grenades and rockets count as gunfire, too
        if (hit.gunDmg) Charge();
        BurstingZombie::BeHitSkill(std::move(hit));
    }
    // Whether he is almost fully charged. The bot, which plays in place of the player, then holds its fire.
    bool IsWarningBeforeExplode() const override { return life.CurVal >= 0.66f; }

    void CreateObj() {  // takes a burning thing into his hand and throws it at once
        PoisonsObj.Take(*this);
        PoisonsObj.Throw(*this);
    }

private:
    enum class MySpecialState {
        Counter,         // hits charge him
        RotateToTarget,  // the enemy is full, and turns to his target
        Relect,          // "reflect": he blasts, and goes back to Counter at once
    };
    static constexpr float kTurnTime = 0.5f;     // seconds
    static constexpr float kFlameFlight = 0.5f;  // seconds from the blast until it hurts the target

    void OnCreate() override {
        EffectPoolManager::instance()->InitOneTime(boomExplore, /*count=*/1);
        BurstingZombie::OnCreate();
    }
    void OnDestroy() override {
        BurstingZombie::OnDestroy();
        PoisonsObj.DestroyAll();
    }
    void OnFrame() override {
        BurstingZombie::OnFrame();
        if (IsActing() && IsLiving()) UpdateMySpecialState();
    }
    void DeadEffect() override {
        EffectPoolManager::instance()->SpawnEffAt(boomExplore, Pelvis->Position(), Object().Scale().x);
        ExplodeAllPartAfterDead();
    }

    void UpdateMySpecialState() {
        if (life.mySpecialState == MySpecialState::RotateToTarget) {
            life.counter -= engine::Time::Delta();
            if (life.counter <= 0) SetMySpecialState(MySpecialState::Relect);
            return;
        }
        life.CurVal = std::max(life.CurVal - SpeedDownPerSec * engine::Time::Delta(), 0.0f);
        ShowCharge();
        if (life.TimeHitTarget.empty() || life.TimeHitTarget.front() > engine::Time::Now()) return;
        life.TimeHitTarget.pop_front();
        AttackDone();
    }

    void SetMySpecialState(MySpecialState state) {
        const bool isNew = state != life.mySpecialState;
        life.mySpecialState = state;
        if (!isNew) return;
        if (state == MySpecialState::RotateToTarget) BeginTurn();
        if (state == MySpecialState::Relect) Blast();
    }

    void Charge() {
        if (life.mySpecialState != MySpecialState::Counter || isDead()) return;
        life.CurVal += SpeedUpPerHit;
        if (life.CurVal >= 1) SetMySpecialState(MySpecialState::RotateToTarget);
    }

    void BeginTurn() {
        life.CurVal = 0;
        life.counter = kTurnTime;
        constexpr float kFacesTarget = 5;  // degrees; if less is missing, he blasts without a turn
        const Vec3 toTarget = GetHorizontalDir(GetTargetPosition());
        desRot = engine::Rotation::Look(toTarget);
        if (Angle(toTarget, Object().Forward()) < kFacesTarget) SetMySpecialState(MySpecialState::Relect);
    }

    void Blast() {
        SetTurn(desRot);
        const Vec3 target = GetTargetPosition();
        // The flame has its usual size for a target 6 metres away, and grows to three times this size at 18
        // metres.
        const float size = DUtil::RemapClamp(Distance(Position(), target), 6, 18, 1, 3);
        EffectAttack->Object().SetLocalScale(Vec3::One() * size);
        EffectAttack->Object().LookAt(target);
        EffectAttack->Play();
        life.TimeHitTarget.push_back(engine::Time::Now() + kFlameFlight);
        ShowCharge();
        SetMySpecialState(MySpecialState::Counter);
        constexpr int kSounds = 3;  // BloodExplode1 to BloodExplode3
        Sound(EffectID{engine::Index(EffectID::BloodExplode1) + engine::Random::Range(0, kSounds)});
    }

    void ShowCharge() {
        HipBone->SetLocalScale(Vec3::One() * DUtil::RemapClamp(life.CurVal, 0, 1, 1, MaxScale));
        SetColorEmiss();
    }
    void SetColorEmiss() {
        MaterialHelper::SetColor(mainMesh->OwnMaterial(), MaterialPropertyEnum::ColorCloth,
                                 GradientHDR.Evaluate(life.CurVal));
    }

    ThrownRing PoisonsObj;  // the burning things that he throws, which are no poison
    ObjectRef HipBone;      // the part of him that swells
    engine::Ref<engine::ParticleSystem> EffectAttack;  // the blast
    float SpeedUpPerHit = 0;                           // how much a hit charges him; he is full at 1
    float SpeedDownPerSec = 0;                         // how much of the charge he loses in a second
    float MaxScale = 0;                                // the size of the hip when he is full; usually it is 1
    Orvale::GradientHDR GradientHDR;                   // the colour of his suit for each charge from 0 to 1

    struct Life {
        float CurVal = 0;  // the charge; full at 1
        MySpecialState mySpecialState = MySpecialState::Counter;
        float counter = 0;                // seconds until the blast, while he turns to his target
        std::deque<float> TimeHitTarget;  // when blasts that are on their way hurt the target
    } life;
};
DESCRIBE(ZombieHazmatInfernoNew, PoisonsObj, HipBone, EffectAttack, SpeedUpPerHit, SpeedDownPerSec, MaxScale,
         GradientHDR)

class OnHazmatInfernoAttack : public ZombieStateBehaviour<ZombieHazmatInfernoNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        constexpr float kThrows = 0.33f;  // the moment of the throw, as a part of the clip
        if (!moment.ComesNow(progress >= kThrows)) return;
        zombie->CreateObj();
        zombie->Sound(EffectID::HumanoidSpit);
    }
};
DESCRIBE(OnHazmatInfernoAttack)

}  // namespace Orvale
