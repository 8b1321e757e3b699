// Older skills that hold whom they catch until they burst.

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

// Turns, and holds whoever comes into its thorns until the last moment.
class DeathRose : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        delay = launch->skin.deathRoseStunDuration;
        blow.kind = DamageType::DeathRoseSaw;
    }
    void OnLateFrame() override { body->SetLocalTurn(Rotation::Euler(0, 400 * Time::Now(), 0)); }
};
DESCRIBE(DeathRose)

// Slows whom it finds as it rises, and holds them after its burst.
class Octopus : public Burst {
    DESCRIBED(Burst)
    void Prepare() override {
        after = launch->skin.octopusStunDuration;
        whileCaught = {.kind = Hold::Slow, .seconds = 2, .strength = 0.5};
        blow.kind = DamageType::OctopusExplode;
    }
    void StrikeDone(ZombieBase& enemy) override { Hold(enemy, {.seconds = after}); }
};
DESCRIBE(Octopus)

// Holds all around its anchor, and drags the newer walkers to it on chains.
class ChainLink : public Burst {
    DESCRIBED(Burst)
    void Prepare() override { blow.kind = DamageType::ChainLinkExplode; }
    void Catch(ZombieBase& enemy) override {
        if (!Hold(enemy, {}) || !enemy.IsA(ZombieNormalNew::DescribedType()) ||
            enemy.GetZombieType() == ZombieModel::Piranhas || enemy.attackAfterAppear ||
            enemy.IsMoveToPosition)
            return;
        const Vec3 aside = Random::InsideUnitSphere(), feet = enemy.Position();
        const Vec3 goal{Position().x + aside.x, feet.y, Position().z + aside.z};
        if (Physics::Raycast(feet, goal - feet, Distance(feet, goal), DDefine::WallLayerMask)) return;
        Hold(enemy, {.kind = Hold::Pull, .strength = moveSpeed, .to = goal});
        const Vec3 head = enemy.HeadPosition();
        const float way = Distance(Position(), head);
        if (way < 1.5f) return;
        const auto drawn = Effect::Play(chain, Position(), Rotation::Look(head - Position()));
        drawn->Object().SetLocalScale({1, 1, way});
    }
    TemplateRef chain;  // a metre long
    float moveSpeed = 4;
};
DESCRIBE(ChainLink, chain, moveSpeed)

// Flies in a bow, holds whoever is where it is thrown and where it lands, burns them twice, and bursts.
class TacticalIncendiary : public Burst {
    DESCRIBED(Burst)
    Routine<> Appear() override {
        flames->SetActive(false);
        CatchWhoIsNear();
        StartRoutine(Smoulder());
        co_await Fly(launch->place, {.speed = Distance(Position(), launch->place) * 1.5f, .height = 1.5f});
        flames->SetActive(true);
    }
    void Prepare() override { factor = launch->skin.incendiaryDmgRate; }
    Routine<> Remain() override {
        launch->player->CameraGrenadesExplose();
        return Burst::Remain();
    }
    Routine<> Smoulder() {
        for (int second = 1; second <= ToInt(launch->skin.incendiaryFireDuration) + 1; ++second) {
            co_await Seconds(1);
            if (second == 3) continue;  // that is its burst
            for (const ZombieHandle& enemy : caught)
                if (enemy.IsAlive()) Hit(*enemy, launch->skin.incendiaryFireDmgRate);
        }
        End();
    }
    Ref<SceneObject> flames;
};
DESCRIBE(TacticalIncendiary, flames)

// Holds whom it laughs at, and swells until it bursts. A shot bursts it at once.
class TrickOrTreat : public Burst {
    DESCRIBED(Burst)
public:
    void BeShot() {
        const SceneObject& eye = launch->player->mainCamera->Object();
        const Vec3 way = body->Position() - eye.Position();
        const float aside = (way - eye.Forward() * Dot(eye.Forward(), way)).Length();
        if (aside < shotRadius * reach / minRange) delay = 0;
    }

private:
    void Prepare() override {
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        if (launch->target) Hold(*launch->target, {});
        delay = explosionTime;
        StartRoutine(Grow());
    }
    Routine<> Grow() {
        const GunSkills& gun = launch->skin;
        for (float age = 0;; age += Time::Delta()) {
            const float share = Clamp01(age / explosionTime);
            reach = Lerp(minRange, maxRange, share);
            blastSize = reach / maxRange;
            factor = std::min(gun.trickTreatMaxDamageRate,
                              gun.trickTreatDmgRate + std::floor(age) * gun.trickTreatIncreaseDamageRate);
            Object().SetLocalScale(Vec3::One() * std::min(maxScale, 1 + 0.5f * age));
            co_await NextFrame();
        }
    }
    float explosionTime = 5, minRange = 2, maxRange = 8, maxScale = 3, shotRadius = 0.5f;
};
DESCRIBE(TrickOrTreat, shotRadius)

// The skin of the pumpkin, which shots strike.
class PumpkinSkin : public HittableObject {
    DESCRIBED(HittableObject)
    void BeHit() override { Object().GetAbove<TrickOrTreat>()->BeShot(); }
};
DESCRIBE(PumpkinSkin)

// A hand that rises behind a group, pulls the walkers to its grip, strikes their heads, and drags the dead
// down. To others, who may fly or hang, it reaches out.
class HellBeckon : public Burst {
    DESCRIBED(Burst)
    static constexpr float kReaches = 0.5f;  // seconds

    void Prepare() override {
        constexpr float kUsualWay = 1.75f;
        SetPosition(launch->place);
        Object().SetLocalScale(Object().LocalScale() * ((launch->size + 0.75f) / kUsualWay));
        const ZombieHandle& first = launch->group.front();
        reachesOut = !first || !IsWalker(*first);
        catchReach = reachesOut ? 0 : 2;
        home = Position();
        if (reachesOut) StartRoutine(ReachOut(first));
        caught = launch->group;
        factor = launch->skin.HellBeckonDmgRate;
        blow.part = ZombiePart::Head;
        blow.push = 0;
        for (const ZombieHandle& enemy : caught)
            if (enemy) Catch(*enemy);
    }
    void Catch(ZombieBase& enemy) override {
        if (!Hold(enemy, {}) || !IsWalker(enemy) || enemy.IsMoveToPosition ||
            enemy.GetCurrentState() != ZombieState::Move || enemy.GetZombieType() == ZombieModel::Toad)
            return;
        Hold(enemy, {.kind = Hold::Pull,
                     .strength = 0.25,
                     .to = grip->Position() + Vec3(Random::Range(-0.25f, 0.25f), 0, 0)});
    }
    Vec3 CatchesAround() const override { return grip->Position(); }
    static bool IsWalker(const ZombieBase& enemy) { return enemy.IsA(ZombieWalkingBase::DescribedType()); }
    Routine<> ReachOut(ZombieHandle enemy) {
        constexpr float kPalm = 1.2f;  // above its wrist
        co_await Seconds(delay - kReaches);
        if (!enemy.IsAlive()) co_return;
        Vec3 goal = enemy->HeadPosition() - (grip->Position() - home);
        goal.y = std::max(home.y, goal.y - kPalm * Object().LocalScale().y);  // it never sinks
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
        constexpr float kDown = 5000;
        const Vec3 head = enemy.HeadPosition();
        Hit(enemy, factor, blow);
        if (enemy.isDead() && !enemy.IsBossType() && !IsWalker(enemy))
            enemy.ApplyRagdollByGunForceInSecond(-Vec3::Up(), head, 1, kDown, false);
    }
    Routine<> Remain() override {
        if (reachesOut) co_await MoveTo(home);
        co_await Seconds(reachesOut ? 1 - kReaches : 1);
        for (float age = 0; age < 1.5f; age += Time::Delta()) {
            for (const ZombieHandle& enemy : caught)
                if (enemy && enemy->isDead() && !enemy->IsBoss() &&
                    Distance(enemy->Position().Flat(), Position().Flat()) < 3)
                    enemy->SetPosition(enemy->Position() - Vec3::Up() * Time::Delta());
            SetPosition(Position() - Vec3::Up() * (2 * Time::Delta()));
            co_await NextFrame();
        }
    }
    Ref<SceneObject> grip;
    bool reachesOut = false;
    Vec3 home;
};
DESCRIBE(HellBeckon, grip)

}  // namespace Orvale
