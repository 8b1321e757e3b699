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

// Throws fire, and soaks up gunfire: each hit charges him, he swells and glows, and when he is full he
// answers with a blast of flame. The charge drains by itself.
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
        hit.gunDmg = IsGunfire(hit);
        if (hit.gunDmg) Charge();
        BurstingZombie::BeHitSkill(std::move(hit));
    }
    bool IsWarningBeforeExplode() const override { return life.CurVal >= 0.66f; }

    void CreateObj() {
        PoisonsObj.Take(*this);
        PoisonsObj.Throw(*this);
    }

private:
    enum class MySpecialState { Counter, RotateToTarget, Relect };
    static constexpr float kTurnTime = 0.5f, kFlameFlight = 0.5f;  // seconds

    void OnCreate() override {
        EffectPoolManager::instance()->InitOneTime(boomExplore, 1);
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
            if ((life.counter -= engine::Time::Delta()) <= 0) SetMySpecialState(MySpecialState::Relect);
            return;
        }
        life.CurVal = std::max(life.CurVal - SpeedDownPerSec * engine::Time::Delta(), 0.0f);
        ShowCharge();
        if (life.TimeHitTarget.empty() || life.TimeHitTarget.front() > engine::Time::Now()) return;
        life.TimeHitTarget.pop_front();
        AttackDone();
    }

    void SetMySpecialState(MySpecialState state) {
        if (std::exchange(life.mySpecialState, state) == state) return;
        if (state == MySpecialState::RotateToTarget) BeginTurn();
        if (state == MySpecialState::Relect) Blast();
    }

    void Charge() {
        if (life.mySpecialState == MySpecialState::Counter && !isDead() &&
            (life.CurVal += SpeedUpPerHit) >= 1)
            SetMySpecialState(MySpecialState::RotateToTarget);
    }

    void BeginTurn() {
        life.CurVal = 0;
        life.counter = kTurnTime;
        const Vec3 way = GetHorizontalDir(GetTargetPosition());
        desRot = engine::Rotation::Look(way);
        if (Angle(way, Object().Forward()) < 5) SetMySpecialState(MySpecialState::Relect);
    }

    void Blast() {
        SetTurn(desRot);
        const Vec3 target = GetTargetPosition();
        EffectAttack->Object().SetLocalScale(Vec3::One() *
                                             DUtil::RemapClamp(Distance(Position(), target), 6, 18, 1, 3));
        EffectAttack->Object().LookAt(target);
        EffectAttack->Play();
        life.TimeHitTarget.push_back(engine::Time::Now() + kFlameFlight);
        ShowCharge();
        SetMySpecialState(MySpecialState::Counter);
        Sound(EffectID{engine::Index(EffectID::BloodExplode1) + engine::Random::Range(0, 3)});
    }

    void ShowCharge() {
        HipBone->SetLocalScale(Vec3::One() * DUtil::RemapClamp(life.CurVal, 0, 1, 1, MaxScale));
        SetColorEmiss();
    }
    void SetColorEmiss() {
        MaterialHelper::SetColor(mainMesh->OwnMaterial(), MaterialPropertyEnum::ColorCloth,
                                 GradientHDR.Evaluate(life.CurVal));
    }

    ThrownRing PoisonsObj;
    ObjectRef HipBone;
    engine::Ref<engine::ParticleSystem> EffectAttack;
    float SpeedUpPerHit = 0, SpeedDownPerSec = 0, MaxScale = 0;
    Orvale::GradientHDR GradientHDR;

    struct Life {
        float CurVal = 0;  // the charge; full at 1
        MySpecialState mySpecialState = MySpecialState::Counter;
        float counter = 0;                // seconds until the blast, while he turns to his target
        std::deque<float> TimeHitTarget;  // when the blasts that are on their way arrive
    } life;
};
DESCRIBE(ZombieHazmatInfernoNew, PoisonsObj, HipBone, EffectAttack, SpeedUpPerHit, SpeedDownPerSec, MaxScale,
         GradientHDR)

class OnHazmatInfernoAttack : public ZombieStateBehaviour<ZombieHazmatInfernoNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (!moment.ComesNow(progress >= 0.33f)) return;
        zombie->CreateObj();
        zombie->Sound(EffectID::HumanoidSpit);
    }
};
DESCRIBE(OnHazmatInfernoAttack)

}  // namespace Orvale
