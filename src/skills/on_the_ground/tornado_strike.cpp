#include <algorithm>
#include <set>

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "skills/frame/burst.h"
#include "skills/frame/rhythm.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// A tornado. It draws in the enemies around it, and strikes those at its foot again and again. The bodies of
// the dead whirl up in it, until they meet the ceiling or a wall and are flung away.
class TornadoStrike : public SkillItem {
    DESCRIBED(SkillItem)
    struct ZombieInfo {
        ZombieHandle body;
        Vec3 center;     // the point around which the body circles
        float dist = 0;  // metres from `center` to the body
    };

    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        deadZombies.clear();
        caught.clear();
        constexpr float kHeight = 8, kBelowCeiling = 0.7f;  // metres
        constexpr float kFirstCatch = 3;                    // metres
        const Vec3 foot = Position() + Vec3::Up() * kAboveGround;
        const auto ceiling = Physics::Raycast(foot, Vec3::Up(), kHeight, DDefine::WallLayerMask);
        throwingAwayHeight = ceiling ? ceiling->point.y - kBelowCeiling : Position().y + kHeight;
        Catch(kFirstCatch);
        for (Rhythm strike(gun.tornadoStrikeDmgOverTimeInterval, gun.tornadoStrikeDuration); !strike.IsOver();
             co_await NextFrame()) {
            for (; strike.IsDue(); ++strike)
                Strike(strike.IsFirst() ? gun.tornadoStrikeDmgRate : gun.tornadoStrikeDmgOverTimeRate);
            Carry();
            Pull();
        }
    }
    // Only notes who is near the foot: see `caught`.
    void Catch(float reach) {
        for (const auto& enemy : Targets::InDisc(Position(), reach)) caught.insert(enemy);
    }
    void Strike(float factor) {
        constexpr float kReach = 2.2f;                                  // metres
        Hit(Targets::InDisc(Position(), kReach), factor, {.push = 0});  // the tornado itself carries the dead
    }
    // Takes up those who have died since the last frame, and moves all bodies that whirl in the air.
    void Carry() {
        constexpr float kReach = 2.5f;  // metres
        Catch(kReach);
        // An empty handle means that the body has gone. The dead who are still hidden or curled up
        // (IsOutOfReach) are not taken up yet.
        std::erase_if(caught, [&](const ZombieHandle& enemy) {
            const bool hasFallen = enemy && enemy->isDead() && !enemy->IsOutOfReach();
            if (hasFallen && !enemy->IsBoss()) TakeUp(*enemy);
            return !enemy || hasFallen;
        });
        std::erase_if(deadZombies, [&](ZombieInfo& dead) { return !dead.body || !Whirl(dead); });
    }
    void TakeUp(ZombieBase& dead) {
        dead.RemoveRagdoll(/*EnableAnim=*/true);  // the tornado moves the body now
        dead.ActiveShadow(false);
        const Vec3 place = dead.Position();
        deadZombies.push_back({&dead, {Position().x, place.y, Position().z}, Distance(place, Position())});
    }
    // Moves a body one frame further on its spiral. The result is false once the tornado has flung it away.
    bool Whirl(ZombieInfo& dead) {
        constexpr float kWidest = 1.8f, kWidens = 0.5f;  // metres from the middle, and metres a second
        constexpr float kRises = 3, kTurns = 360;        // metres a second, and degrees a second
        constexpr float kToWall = 0.2f;                  // metres
        const Vec3 out = (dead.body->Position() - dead.center).Flat().Normalized();
        const Vec3 tangent = Cross(Vec3::Up(), out);
        if (dead.dist < kWidest) dead.dist += kWidens * Time::Delta();
        dead.center += Vec3::Up() * (kRises * Time::Delta());
        if (dead.center.y >= throwingAwayHeight) {
            Fling(dead, (tangent - Vec3::Up()) * 0.5f);  // aside and down
            return false;
        }
        const Vec3 goal = dead.center + Rotation::Euler(0, kTurns * Time::Delta(), 0) * out * dead.dist;
        const Vec3 from = dead.body->Position() + Vec3::Up() * kAboveGround;
        if (const auto wall = Physics::Raycast(from, goal - from, kToWall, DDefine::WallLayerMask)) {
            Fling(dead, wall->normal);
            return false;
        }
        dead.body->SetPosition(goal);
        return true;
    }
    static void Fling(const ZombieInfo& dead, Vec3 way) {
        constexpr float kForce = 10000;  // the force with which most skills throw bodies
        dead.body->MakeRagdoll(way * kForce, dead.body->Position());
    }
    void Pull() const {
        constexpr float kReach = 10, kNearest = 1.2f;  // metres: nobody is drawn in closer than kNearest
        constexpr float kSpeed = 5;                    // metres a second
        Holds::DrawIn(Targets::InDisc(Position(), kReach), Position(), kSpeed, kNearest);
    }
    // Flings away the bodies that still whirl, each in the direction in which it moves on its circle.
    void OnEnd() override {
        for (const ZombieInfo& dead : deadZombies)
            if (dead.body)
                Fling(dead, Cross(Vec3::Up(), (dead.body->Position() - dead.center).Flat().Normalized()));
    }

    static constexpr float kAboveGround = 0.1f;  // metres, so that rays don't start inside the ground

    std::set<ZombieHandle> caught;        // enemies who were at the foot; those who die are taken up
    std::vector<ZombieInfo> deadZombies;  // the bodies that whirl in the air
    float throwingAwayHeight = 0;         // the height in the world at which bodies are flung away
};
DESCRIBE(TornadoStrike)

}  // namespace Orvale
