#include "zombies/zombie_special_new.h"

#include <cmath>
#include <functional>
#include <limits>

#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"
#include "engine/render/solids.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/on_appear.h"

namespace Orvale {

using engine::Random, engine::Tween;

// A swarm that circles and bubbles under the water, where nothing hurts it, and comes at the player in leaps.
// Tweens move it, one for each state of its animator.
class ZombiePiranhas final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        JumpNum = std::numeric_limits<int>::max();
        JumpCount = 0;
        CanLookAtPlayer = true;
        mainMesh->SetEnabled(false);
        return BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    }
    void SetAgentEnable(bool) override {}  // it would hold the swarm on the sea bed
    void UpdateRotation() override {
        if (CanLookAtPlayer) BurstingZombie::UpdateRotation();
    }
    bool IsTargetReached(bool) override { return JumpCount >= JumpNum; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Piranhas; }
    void ListDetectExplosion() override { listDetectExplosion = {&Object()}; }

    bool IsVisible() const {
        const engine::NameHash state = animator->State().name;
        return state == "Move" || state == "Attack" || state == "JumpBack";
    }
    bool IsOutOfReach() const override { return !IsVisible(); }
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return IsVisible() && BurstingZombie::CheckAimablePart(part);
    }
    void BeHit(PartHit hit) override {
        if (TakesHit()) BurstingZombie::BeHit(std::move(hit));
    }
    void BeHitSkill(SkillHit hit) override {
        if (CurTotalHP() <= 0 || TakesHit()) BurstingZombie::BeHitSkill(hit);
    }

    // Water that stands on land is higher than that of its home.
    Vec3 OnSurface(Vec3 place) const {
        constexpr float kDeepest = 10;  // metres
        const auto water = engine::Physics::Raycast(place + Vec3::Up() * kDeepest, -Vec3::Up(), 2 * kDeepest,
                                                    engine::LayerMask::Of(DLayer::Water));
        return {place.x, water ? water->point.y + 0.1f : CachePosition.y, place.z};
    }
    void Splash() {
        if (const auto splash = EffectPoolManager::instance()->SpawnEff(fxWaterJump))
            splash->SetPosition(OnSurface(Position()));
    }

    float swimRange = 2, waitToAttack = 4, bubbleTime = 5, jumpLength = 3, jumpPower = 2.5f;
    ObjectRef fxWaterSwim, fxWaterPrepare;
    engine::TemplateRef fxWaterJump;

    Vec3 CachePosition;  // its home, on the surface
    bool CanLookAtPlayer = true;
    int JumpNum = 0, JumpCount = 0;

private:
    bool TakesHit() {
        if (animator->State().name == "SwimAround") SetTrigger(DAnimParam::BubbleTrigger);
        return IsVisible();
    }
};
DESCRIBE(ZombiePiranhas, swimRange, waitToAttack, bubbleTime, jumpLength, jumpPower, fxWaterSwim,
         fxWaterPrepare, fxWaterJump)

class OnPiranhasAppear : public OnAppear {
    DESCRIBED(OnAppear)
    void Begin() override {
        OnAppear::Begin();
        ZombiePiranhas& swarm = *zombie.As<ZombiePiranhas>();
        swarm.SetBool(DAnimParam::IsOnNavMesh, false);  // else OnAppear makes it step aside from others
        swarm.fxWaterSwim->SetActive(false);
        swarm.fxWaterPrepare->SetActive(false);
        swarm.CachePosition = swarm.Position();  // OnSurface takes its height where there is no water
        swarm.SetPosition(swarm.CachePosition = swarm.OnSurface(swarm.Position()));
    }
};
DESCRIBE(OnPiranhasAppear)

// A state's tween and its countdown to a trigger go at the swarm's pace, and stand still while it is frozen
// or stunned. A skill that lifted the swarm has ended the tween: the next one begins.
class PiranhasState : public ZombieStateBehaviour<ZombiePiranhas> {
public:
    ~PiranhasState() override { tween.Kill(); }  // a living swarm may be taken away

protected:
    void CountDown(float seconds, engine::NameHash toTrigger) {
        timer = seconds;
        trigger = toTrigger;
    }
    // The arc is even, and the way along it is eased.
    Tween& Leap(Vec3 end, float height, float seconds, float (*along)(float)) {
        const auto step = [swarm = zombie, start = zombie->Position(), end, height, along](float t) {
            Vec3 place = Lerp(start, end, along(t));
            place.y = engine::Lerp(start.y, end.y, t) + height * 4 * t * (1 - t);
            swarm->SetPosition(place);
        };
        tween = Tween::Run(zombie->Object(), std::max(seconds, engine::Time::PhysicsStep()), step);
        return tween.Ease(engine::Ease::Linear);
    }
    static float Darting(float t) { return t * t * t * t; }

    void Frame(float) override {
        const bool ispause = zombie->animSpeed < 0.01f || zombie->moveSpeed < 0.01f || zombie->beingFrozen;
        tween.Pause(ispause);
        tween.Speed(zombie->animSpeed);
        if (!ispause && !tween.IsRunning()) GoOn();
        if (!ispause && timer > 0 && (timer -= engine::Time::Delta() * zombie->animSpeed) <= 0)
            zombie->SetTrigger(trigger);
    }
    void Exit() override { tween.Kill(); }
    virtual void GoOn() {}

    Tween tween;

private:
    float timer = 0;
    engine::NameHash trigger;
};

class OnPiranhasSwimAround : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->fxWaterSwim->SetActive(true);
        zombie->CanLookAtPlayer = false;
        CountDown(zombie->waitToAttack, DAnimParam::BubbleTrigger);
        SwimOn();
    }
    static Vec3 RandomPointOnCircle(float radius, Vec3 centre) {
        return centre + engine::Rotation::Euler(0, Random::Range(0.0f, 360.0f), 0).Forward() * radius;
    }
    void SwimOn() {
        const Vec3 target = RandomPointOnCircle(zombie->swimRange, zombie->CachePosition);
        Tween::Turn(zombie->Object(), engine::Rotation::Look(zombie->GetHorizontalDir(target)), 0.5f);
        tween = Tween::Move(zombie->Object(), target, zombie->swimRange);
        tween.OnEnd([this] { SwimOn(); });
    }
    void GoOn() override { SwimOn(); }
    void Exit() override {
        PiranhasState::Exit();
        zombie->fxWaterSwim->SetActive(false);
        zombie->CanLookAtPlayer = true;
    }
};
DESCRIBE(OnPiranhasSwimAround)

class OnPiranhasBubble : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetTrigger(DAnimParam::BubbleTrigger);
        zombie->mainMesh->SetEnabled(false);
        zombie->fxWaterPrepare->SetActive(true);
        CountDown(zombie->bubbleTime, DAnimParam::Attack);
    }
    void Exit() override {
        zombie->mainMesh->SetEnabled(true);
        zombie->fxWaterPrepare->SetActive(false);
    }
};
DESCRIBE(OnPiranhasBubble)

class OnPiranhasMove : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    static constexpr Vec3 kDive{0, -0.75f, 0};

    void Enter() override {
        zombie->SetPosition(zombie->Position() + kDive);
        const Vec3 way = (zombie->GetTargetPosition() - zombie->Position()).Flat();
        const float distance = way.Length() - zombie->TargetRadius();
        zombie->JumpNum = std::max(engine::ToInt(std::floor(distance / zombie->jumpLength)), 1);
        zombie->JumpCount = 0;
        stride = way.Normalized() * (distance / static_cast<float>(zombie->JumpNum));
        JumpOn();
    }
    void JumpOn() {
        if (zombie->IsTargetReached(false)) return zombie->SetTrigger(DAnimParam::Attack);
        const auto takeOff = [swarm = zombie] {
            if (!swarm->IsLiving()) return;
            swarm->Splash();
            swarm->Sound(EffectID::fishJump2, 0, 0.5f);
        };
        engine::Timer::After(0.3f, takeOff, zombie.Get());
        const Vec3 end = zombie->Position() + stride + (zombie->JumpCount == 0 ? kDive : Vec3{});
        Leap(end, zombie->jumpPower, stride.Length() / zombie->originalSpeed, Darting).OnEnd([this] {
            ++zombie->JumpCount;
            zombie->Splash();
            zombie->Sound(EffectID::fishJump1, 0, 0.5f);
            JumpOn();
        });
    }

    void GoOn() override {
        if (!zombie->IsTargetReached(false)) JumpOn();
    }

    Vec3 stride;
};
DESCRIBE(OnPiranhasMove)

class OnPiranhasAttack : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Splash();
        Leap({zombie->Position().x, zombie->GetTargetPosition().y, zombie->Position().z}, 1.25f,
             State().length, Darting);
    }
    void Frame(float progress) override {
        PiranhasState::Frame(progress);
        if (!moment.ComesNow(progress >= 0.75f) || zombie->isDead()) return;
        zombie->AttackDone();
        zombie->Sound(EffectID::fishAttack);
    }
};
DESCRIBE(OnPiranhasAttack)

class OnPiranhasJumpBack : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        const Vec3 home = zombie->CachePosition;
        Vec3 end = zombie->Position() + (home - zombie->Position()).Normalized() *
                                            (Random::Range(1.0f, 2.0f) * zombie->jumpLength);
        end.z += Random::Range(-1.0f, 1.0f);
        Leap(zombie->OnSurface(end), 1.5f, 0.75f, Darting).OnEnd([this] {
            zombie->mainMesh->SetEnabled(false);
            zombie->Splash();
            zombie->Sound(EffectID::fishJump1, 0, 0.5f);
            zombie->SetTrigger(DAnimParam::BubbleTrigger);
            isHome = true;
        });
        isHome = false;
    }
    void GoOn() override {
        if (!isHome) Enter();
    }

    bool isHome = false;
};
DESCRIBE(OnPiranhasJumpBack)

}  // namespace Orvale
