// Older skills that catch enemies near them, hold them, and then burst. Most of the work is done by Burst,
// whose values (`delay`, `reach`, `factor` and so on) are in the templates or set in Prepare. `blow.kind`
// gives the burst's damage a type of its own, apart from that of the skill.

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using namespace engine;

// A rose that turns. Whoever comes into its thorns is held until it bursts.
class DeathRose : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        delay = launch->gunSkills.deathRoseStunDuration;
        blow.kind = DamageType::DeathRoseSaw;
    }
    void OnLateFrame() override {
        constexpr float kTurns = 400;  // degrees a second
        body->SetLocalTurn(Rotation::Euler(0, kTurns * Time::Now(), 0));
    }
};
DESCRIBE(DeathRose)

// An octopus slows the enemies who are near it when it appears. It then bursts, and stuns them.
class Octopus : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        // The stun ends with the octopus, so the octopus has to stay for as long.
        after = launch->gunSkills.octopusStunDuration;
        whileCaught = {.kind = Hold::Slow, .seconds = 2, .strength = 0.5};
        blow.kind = DamageType::OctopusExplode;
    }
    void StrikeDone(ZombieBase& enemy) override { Hold(enemy, {.kind = Hold::Stun, .seconds = after}); }
};
DESCRIBE(Octopus)

// An anchor stuns everybody around it. Some kinds of enemies are also dragged to it on chains.
class ChainLink : public Burst {
    DESCRIBED(Burst)
    void Prepare() override { blow.kind = DamageType::ChainLinkExplode; }
    void Catch(ZombieBase& enemy) override {
        constexpr float kShortestChain = 1.5f;  // metres: a shorter one isn't shown
        if (!Hold(enemy, {.kind = Hold::Stun})) return;
        // Only the newer kinds of walkers can be dragged. Piranhas, enemies who attack as soon as they
        // appear, and those whom something else moves already are only stunned.
        if (!enemy.IsA(ZombieNormalNew::DescribedType()) || enemy.GetZombieType() == ZombieModel::Piranhas ||
            enemy.attackAfterAppear || enemy.IsMoveToPosition)
            return;
        const Vec3 aside = Random::InsideUnitSphere(), feet = enemy.Position();
        const Vec3 goal{Position().x + aside.x, feet.y, Position().z + aside.z};
        if (Physics::Raycast(feet, goal - feet, Distance(feet, goal), DDefine::WallLayerMask)) return;
        Hold(enemy, {.kind = Hold::Pull, .strength = moveSpeed, .to = goal});
        const Vec3 head = enemy.HeadPosition();
        const float length = Distance(Position(), head);
        if (length < kShortestChain) return;
        const auto shownChain = Effect::Play(chain, Position(), Rotation::Look(head - Position()));
        shownChain->Object().SetLocalScale({1, 1, length});
    }
    TemplateRef chain;    // a metre long, along z
    float moveSpeed = 4;  // metres a second
};
DESCRIBE(ChainLink, chain, moveSpeed)

// A canister that is thrown at the enemies. It stuns those who are near it, at its start and after its
// landing. From the throw on, it burns them once a second. Instead of the third burn, it bursts.
class TacticalIncendiary : public Burst {
    DESCRIBED(Burst)
    static constexpr int kSecondOfBurst = 3;  // the flight and the template's `delay` take 3 s together

    Routine<> Appear() override {
        flames->SetActive(false);
        CatchWhoIsNear();
        StartRoutine(Smoulder());
        constexpr float kFlightsPerSecond = 1.5f;  // so each flight takes 2/3 of a second, however far it is
        const float speed = Distance(Position(), launch->place) * kFlightsPerSecond;
        co_await Fly(launch->place, {.speed = speed, .height = 1.5f});
        flames->SetActive(true);
    }
    void Prepare() override { factor = launch->gunSkills.incendiaryDmgRate; }
    Routine<> Remain() override {
        launch->player->CameraGrenadesExplose();  // only shakes the view
        return Burst::Remain();
    }
    // Burns the enemies whom the canister has caught, also after the burst, and then ends the canister. There
    // is no burn in the second of the burst, so the loop takes one second more than `incendiaryFireDuration`.
    Routine<> Smoulder() {
        for (int second = 1; second <= ToInt(launch->gunSkills.incendiaryFireDuration) + 1; ++second) {
            co_await Seconds(1);
            if (second == kSecondOfBurst) continue;
            for (const ZombieHandle& enemy : caught)
                if (enemy.IsAlive()) Hit(*enemy, launch->gunSkills.incendiaryFireDmgRate);
        }
        End();
    }
    Ref<SceneObject> flames;
};
DESCRIBE(TacticalIncendiary, flames)

// A laughing pumpkin, which holds the enemy who was hit. It swells until it bursts, and the later it bursts,
// the farther it reaches and the more it hurts. A shot at the pumpkin bursts it at once.
class TrickOrTreat : public Burst {
    DESCRIBED(Burst)
public:
    // The player has to aim near the middle of the pumpkin: a shot that only touches its edge doesn't count.
    void BeShot() {
        const SceneObject& eye = launch->player->mainCamera->Object();
        const Vec3 toPumpkin = body->Position() - eye.Position();
        const float fromLine = (toPumpkin - eye.Forward() * Dot(eye.Forward(), toPumpkin)).Length();
        const float radius = shotRadius * reach / minRange;  // grows with the pumpkin
        if (fromLine < radius) delay = 0;                    // bursts at once
    }

private:
    void Prepare() override {
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        if (launch->target) Hold(*launch->target, {.kind = Hold::Stun});
        delay = explosionTime;
        StartRoutine(Grow());
    }
    Routine<> Grow() {
        const GunSkills& gun = launch->gunSkills;
        for (float age = 0;; age += Time::Delta()) {
            const float share = Clamp01(age / explosionTime);
            reach = Lerp(minRange, maxRange, share);
            blastSize = reach / maxRange;
            factor = std::min(gun.trickTreatMaxDamageRate,
                              gun.trickTreatDmgRate + std::floor(age) * gun.trickTreatIncreaseDamageRate);
            Object().SetLocalScale(Vec3::One() * std::min(maxScale, 1 + kGrowth * age));
            co_await NextFrame();
        }
    }
    static constexpr float kGrowth = 0.5f;  // the part of its first size that the pumpkin gains in a second
    float explosionTime = 5;                // seconds until the pumpkin bursts by itself
    float minRange = 2, maxRange = 8;       // metres that the burst reaches, at first and at last
    float maxScale = 3;                     // times the first size
    float shotRadius = 0.5f;  // metres around the middle, at first, within which a shot has to pass
};
DESCRIBE(TrickOrTreat, shotRadius)

// The pumpkin's collider. It tells the pumpkin of the shots that hit it.
class PumpkinSkin : public HittableObject {
    DESCRIBED(HittableObject)
    void BeHit() override { Object().GetAbove<TrickOrTreat>()->BeShot(); }
};
DESCRIBE(PumpkinSkin)

// A hand that rises behind a group of enemies. It goes through these steps:
// 1. It stuns the group. Enemies who can walk are also pulled towards its grip.
// 2. It strikes the heads of all whom it has stunned.
// 3. It sinks into the ground, and takes the dead with it.
//
// If the first enemy of the group flies or hangs from a ceiling, the hand moves to him before it strikes.
class HellBeckon : public Burst {
    DESCRIBED(Burst)
    static constexpr float kReaches = 0.5f;  // seconds that the hand needs to move to an enemy, or back

    void Prepare() override {
        // RaiseHands in launched_skills.cpp puts the hand `distance` metres behind the group: 1.75, or more
        // if the enemies are huge. The hand grows with this distance, so that it reaches the group.
        constexpr float kUsualDistance = 1.75f;
        const float distance = launch->size + 0.75f;
        constexpr float kCatches = 2;  // metres around the grip
        SetPosition(launch->place);
        Object().SetLocalScale(Object().LocalScale() * (distance / kUsualDistance));
        const ZombieHandle& first = launch->group.front();
        reachesOut = !first || !IsWalker(*first);  // without `first`, the hand stays where it is
        catchReach = reachesOut ? 0 : kCatches;    // 0: a hand that moves catches only its group
        home = Position();
        if (reachesOut) StartRoutine(ReachOut(first));
        caught = launch->group;
        factor = launch->gunSkills.HellBeckonDmgRate;
        blow.part = ZombiePart::Head;
        blow.push = 0;  // the dead stay near the hand, which takes them down
        for (const ZombieHandle& enemy : caught)
            if (enemy) Catch(*enemy);
    }
    // Stuns the enemy, and pulls him to the grip if he walks at the moment. Toads can't be pulled.
    void Catch(ZombieBase& enemy) override {
        constexpr double kPullSpeed = 0.25;  // metres a second
        constexpr float kAside = 0.25f;      // metres, so that not all enemies stand in one point
        if (!Hold(enemy, {.kind = Hold::Stun})) return;
        if (!IsWalker(enemy) || enemy.IsMoveToPosition || enemy.GetCurrentState() != ZombieState::Move ||
            enemy.GetZombieType() == ZombieModel::Toad)
            return;
        Hold(enemy, {.kind = Hold::Pull,
                     .strength = kPullSpeed,
                     .to = grip->Position() + Vec3(Random::Range(-kAside, kAside), 0, 0)});
    }
    Vec3 CatchesAround() const override { return grip->Position(); }
    static bool IsWalker(const ZombieBase& enemy) { return enemy.IsA(ZombieWalkingBase::DescribedType()); }
    // Moves the hand so that its grip is at the enemy's head just before the blow.
    Routine<> ReachOut(ZombieHandle enemy) {
        constexpr float kPalm = 1.2f;  // metres from the wrist to the palm, at size 1
        co_await Seconds(delay - kReaches);
        if (!enemy.IsAlive()) co_return;
        Vec3 goal = enemy->HeadPosition() - (grip->Position() - home);
        goal.y = std::max(home.y, goal.y - kPalm * Object().LocalScale().y);  // never below the ground
        co_await MoveTo(goal);
    }
    Routine<> MoveTo(Vec3 goal) {
        const Vec3 start = Position();
        for (float age = 0; age < kReaches; age += Time::Delta()) {
            SetPosition(Lerp(start, goal, age / kReaches));
            co_await NextFrame();
        }
    }
    void Strike(ZombieBase& enemy) override {
        constexpr float kForceDown = 5000;  // half as hard as most skills throw a dead body
        const Vec3 head = enemy.HeadPosition();
        Hit(enemy, factor, blow);
        // Dead walkers fall by themselves. Others are thrown to the ground, unless they are falling already
        // (`reuseRagdoll`).
        if (enemy.isDead() && !enemy.IsBossType() && !IsWalker(enemy))
            enemy.ApplyRagdollByGunForceInSecond(-Vec3::Up(), head, /*seconds=*/1, kForceDown,
                                                 /*reuseRagdoll=*/false);
    }
    Routine<> Remain() override {
        constexpr float kWaits = 1, kSinks = 1.5f;  // seconds
        constexpr float kTakesDead = 3;             // metres within which the dead sink with the hand
        constexpr float kSinkSpeed = 2;             // metres a second; the dead sink half as fast
        if (reachesOut) co_await MoveTo(home);
        co_await Seconds(reachesOut ? kWaits - kReaches : kWaits);
        for (float age = 0; age < kSinks; age += Time::Delta()) {
            for (const ZombieHandle& enemy : caught)
                if (enemy && enemy->isDead() && !enemy->IsBoss() &&
                    Distance(enemy->Position().Flat(), Position().Flat()) < kTakesDead)
                    enemy->SetPosition(enemy->Position() - Vec3::Up() * Time::Delta());
            SetPosition(Position() - Vec3::Up() * (kSinkSpeed * Time::Delta()));
            co_await NextFrame();
        }
    }
    Ref<SceneObject> grip;
    bool reachesOut = false;  // whether the hand moves to the group's first enemy
    Vec3 home;                // the place where the hand rose
};
DESCRIBE(HellBeckon, grip)

}  // namespace Orvale
