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

// A swarm of piranhas. Its animator has a state for each thing that the swarm does:
//
//     Appear, SwimAround      circles under water, around its home
//     Bubble                  stays in one place, and warns the player by bubbles
//     Move                    comes to the player in leaps
//     Attack                  leaps up and bites
//     JumpBack                leaps into the water, and goes on with Bubble
//
// Under water nothing hurts the swarm. No navigation agent moves it. Each state has a tween for that.
class ZombiePiranhas final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        JumpNum = std::numeric_limits<int>::max();  // the target isn't reached before the first run
        JumpCount = 0;
        CanLookAtPlayer = true;
        mainMesh->SetEnabled(false);
        return BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    }
    void SetAgentEnable(bool) override {}  // an agent would hold the swarm on the ground below the water
    void UpdateRotation() override {
        if (CanLookAtPlayer) BurstingZombie::UpdateRotation();
    }
    bool IsTargetReached(bool) override { return JumpCount >= JumpNum; }  // all leaps are done
    AnimAttackType GetAttackType() override { return AnimAttackType::Piranhas; }
    // The only point at which blasts look for the swarm.
    void ListDetectExplosion() override { listDetectExplosion = {&Object()}; }

    bool IsVisible() const {  // whether the swarm is out of the water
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
    // A swarm that has no health left takes the hit even under water, so that it can die.
    void BeHitSkill(SkillHit hit) override {
        if (CurTotalHP() <= 0 || TakesHit()) BurstingZombie::BeHitSkill(hit);
    }

    // The place on the water above or below `place`. It is looked for each time, because the water is not
    // equally high everywhere. Without water, the height of the swarm's home is taken.
    Vec3 OnSurface(Vec3 place) const {
        constexpr float kFarthestWater = 10;  // metres above and below `place`
        constexpr float kAboveWater = 0.1f;   // metres
        const auto water = engine::Physics::Raycast(place + Vec3::Up() * kFarthestWater, -Vec3::Up(),
                                                    2 * kFarthestWater, engine::LayerMask::Of(DLayer::Water));
        return {place.x, water ? water->point.y + kAboveWater : CachePosition.y, place.z};
    }
    void Splash() {
        if (const auto splash = EffectPoolManager::instance()->SpawnEff(fxWaterJump))
            splash->SetPosition(OnSurface(Position()));
    }

    float swimRange = 2;     // metres from the swarm's home to the points between which it circles
    float waitToAttack = 4;  // seconds of circling
    float bubbleTime = 5;    // seconds of bubbling
    float jumpLength = 3;    // metres; leaps to the player are at least so long, unless he is nearer
    float jumpPower = 2.5f;  // metres that a leap to the player is high
    ObjectRef fxWaterSwim, fxWaterPrepare;  // ripples while it circles, and the bubbles
    engine::TemplateRef fxWaterJump;        // a splash

    Vec3 CachePosition;           // the piranha's home, on the surface of the water
    bool CanLookAtPlayer = true;  // false while it circles
    int JumpNum = 0;              // how many leaps lead to the player
    int JumpCount = 0;            // how many of them are done

private:
    // Whether a hit counts. A hit on the circling swarm does no damage, but makes it attack earlier.
    bool TakesHit() {
        if (animator->State().name == "SwimAround") SetTrigger(DAnimParam::BubbleTrigger);  // to Bubble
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
        swarm.SetBool(DAnimParam::IsOnNavMesh, false);  // or OnAppear would make the swarm give way to others
        swarm.fxWaterSwim->SetActive(false);
        swarm.fxWaterPrepare->SetActive(false);
        swarm.CachePosition = swarm.Position();  // if there is no water, OnSurface takes this height
        swarm.CachePosition = swarm.OnSurface(swarm.Position());
        swarm.SetPosition(swarm.CachePosition);
    }
};
DESCRIBE(OnPiranhasAppear)

// What the states have in common: a tween that moves the swarm, and a countdown to an animator trigger. A
// slow swarm has slow tweens and countdowns. While the swarm is frozen or stunned, both stand still.
class PiranhasState : public ZombieStateBehaviour<ZombiePiranhas> {
public:
    ~PiranhasState() override { tween.Kill(); }  // the swarm may be destroyed during a state

protected:
    void CountDown(float seconds, engine::NameHash toTrigger) {
        timer = seconds;
        trigger = toTrigger;
    }
    // Moves the swarm along an arc. `along` tells how far it has come over the ground, from 0 to 1, after the
    // part `t` of the time. It rises and sinks evenly.
    Tween& Leap(Vec3 end, float height, float seconds, float (*along)(float)) {
        const auto step = [swarm = zombie, start = zombie->Position(), end, height, along](float t) {
            Vec3 place = Lerp(start, end, along(t));
            place.y = engine::Lerp(start.y, end.y, t) + height * 4 * t * (1 - t);  // `height` at t = 0.5
            swarm->SetPosition(place);
        };
        tween = Tween::Run(zombie->Object(), std::max(seconds, engine::Time::PhysicsStep()), step);
        return tween.Ease(engine::Ease::Linear);
    }
    // For Leap: the swarm hardly comes forward at first, and then shoots ahead.
    static float Darting(float t) { return t * t * t * t; }

    void Frame(float) override {
        constexpr float kStandsStill = 0.01f;  // a skill has slowed the swarm down to almost nothing
        const bool ispause =
            zombie->animSpeed < kStandsStill || zombie->moveSpeed < kStandsStill || zombie->beingFrozen;
        tween.Pause(ispause);
        tween.Speed(zombie->animSpeed);
        if (ispause) return;
        if (!tween.IsRunning()) GoOn();
        if (timer <= 0) return;
        timer -= engine::Time::Delta() * zombie->animSpeed;
        if (timer <= 0) zombie->SetTrigger(trigger);
    }
    void Exit() override { tween.Kill(); }
    // Begins the next movement if no tween runs. This happens when a skill has lifted the swarm, because that
    // ends the tween without its OnEnd actions.
    virtual void GoOn() {}

    Tween tween;

private:
    float timer = 0;           // seconds until `trigger` is set; 0 when nothing is counted
    engine::NameHash trigger;  // leads the animator to its next state
};

// The swarm circles under water until waitToAttack has passed, or until it is hit.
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
    // Swims to another point around its home. The number of metres in swimRange is also the number of seconds
    // that this takes.
    void SwimOn() {
        constexpr float kTurn = 0.5f;  // seconds
        const Vec3 target = RandomPointOnCircle(zombie->swimRange, zombie->CachePosition);
        const float seconds = zombie->swimRange;
        Tween::Turn(zombie->Object(), engine::Rotation::Look(zombie->GetHorizontalDir(target)), kTurn);
        tween = Tween::Move(zombie->Object(), target, seconds);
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

// The swarm stays under water, and bubbles show the player where it is about to come out.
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
    // Metres. The swarm is lowered by this before its first leap, and once more by the end of that leap.
    static constexpr Vec3 kDive{0, -0.75f, 0};

    // Divides the distance to the player into equal leaps.
    void Enter() override {
        zombie->SetPosition(zombie->Position() + kDive);
        const Vec3 toTarget = (zombie->GetTargetPosition() - zombie->Position()).Flat();
        const float distance = toTarget.Length() - zombie->TargetRadius();  // the radius is the attack range
        zombie->JumpNum = std::max(engine::ToInt(std::floor(distance / zombie->jumpLength)), 1);
        zombie->JumpCount = 0;
        stride = toTarget.Normalized() * (distance / static_cast<float>(zombie->JumpNum));
        JumpOn();
    }
    // Begins the next leap, or the attack after the last one.
    void JumpOn() {
        constexpr float kUntilSplash = 0.3f;  // seconds; a leap begins slowly
        if (zombie->IsTargetReached(/*raycast=*/false)) return zombie->SetTrigger(DAnimParam::Attack);
        const auto takeOff = [swarm = zombie] {
            if (!swarm->IsLiving()) return;
            swarm->Splash();
            swarm->Sound(EffectID::fishJump2, /*addPitch=*/0, /*volume=*/0.5f);
        };
        engine::Timer::After(kUntilSplash, takeOff, zombie.Get());
        const Vec3 end = zombie->Position() + stride + (zombie->JumpCount == 0 ? kDive : Vec3{});
        const float seconds = stride.Length() / zombie->originalSpeed;
        Leap(end, zombie->jumpPower, seconds, Darting).OnEnd([this] {
            ++zombie->JumpCount;
            zombie->Splash();
            zombie->Sound(EffectID::fishJump1, /*addPitch=*/0, /*volume=*/0.5f);
            JumpOn();
        });
    }

    void GoOn() override {
        if (!zombie->IsTargetReached(/*raycast=*/false)) JumpOn();
    }

    Vec3 stride;  // from the beginning of a leap to its end
};
DESCRIBE(OnPiranhasMove)

class OnPiranhasAttack : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    // Leaps up on the spot. The leap ends at the height of the player.
    void Enter() override {
        constexpr float kHeight = 1.25f;  // metres that the swarm rises above the straight way to `end`
        zombie->Splash();
        const Vec3 end{zombie->Position().x, zombie->GetTargetPosition().y, zombie->Position().z};
        Leap(end, kHeight, State().length, Darting);
    }
    void Frame(float progress) override {
        constexpr float kBites = 0.75f;  // a part of the clip
        PiranhasState::Frame(progress);
        if (!moment.ComesNow(progress >= kBites) || zombie->isDead()) return;
        zombie->AttackDone();
        zombie->Sound(EffectID::fishAttack);
    }
};
DESCRIBE(OnPiranhasAttack)

class OnPiranhasJumpBack : public PiranhasState {
    DESCRIBED(engine::StateBehaviour)
    // One leap towards home. It usually ends on the way there.
    void Enter() override {
        constexpr float kHeight = 1.5f;    // metres
        constexpr float kSeconds = 0.75f;  // the time that the leap takes
        const Vec3 toHome = (zombie->CachePosition - zombie->Position()).Normalized();
        const float length = Random::Range(1.0f, 2.0f) * zombie->jumpLength;
        Vec3 end = zombie->Position() + toHome * length;
        end.z += Random::Range(-1.0f, 1.0f);  // metres; so the swarm doesn't always go straight home
        Leap(zombie->OnSurface(end), kHeight, kSeconds, Darting).OnEnd([this] {
            zombie->mainMesh->SetEnabled(false);
            zombie->Splash();
            zombie->Sound(EffectID::fishJump1, /*addPitch=*/0, /*volume=*/0.5f);
            zombie->SetTrigger(DAnimParam::BubbleTrigger);
            isInWater = true;
        });
        isInWater = false;
    }
    void GoOn() override {
        if (!isInWater) Enter();
    }

    bool isInWater = false;  // whether the leap has ended
};
DESCRIBE(OnPiranhasJumpBack)

}  // namespace Orvale
