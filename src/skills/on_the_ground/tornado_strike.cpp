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

// Strikes at its foot again and again, draws in the living, and whirls the dead up and away.
class TornadoStrike : public SkillItem {
    DESCRIBED(SkillItem)
    struct ZombieInfo {
        ZombieHandle body;
        Vec3 center;
        float dist = 0;
    };

    Routine<> Live() override {
        const GunSkills& gun = launch->skin;
        deadZombies.clear();
        caught.clear();
        const auto ceiling =
            Physics::Raycast(Position() + Vec3::Up() * 0.1f, Vec3::Up(), 8, DDefine::WallLayerMask);
        throwingAwayHeight = ceiling ? ceiling->point.y - 0.7f : Position().y + 8;
        Catch(3);
        float factor = gun.tornadoStrikeDmgRate;  // of the first; the others have their own
        for (Rhythm strike(gun.tornadoStrikeDmgOverTimeInterval, gun.tornadoStrikeDuration); !strike.IsOver();
             co_await NextFrame()) {
            for (; strike.IsDue(); ++strike) Strike(std::exchange(factor, gun.tornadoStrikeDmgOverTimeRate));
            Carry();
            Pull();
        }
    }
    void Catch(float reach) {
        for (const auto& enemy : Targets::InDisc(Position(), reach)) caught.insert(enemy);
    }
    void Strike(float factor) { Hit(Targets::InDisc(Position(), 2.2f), factor, {.push = 0}); }
    void Carry() {
        Catch(2.5f);
        std::erase_if(caught, [&](const ZombieHandle& enemy) {
            if (!enemy || !enemy->isDead() || enemy->IsOutOfReach()) return !enemy;
            if (!enemy->IsBoss()) {
                enemy->RemoveRagdoll(true);
                enemy->ActiveShadow(false);
                const Vec3 place = enemy->Position();
                deadZombies.push_back(
                    {enemy, {Position().x, place.y, Position().z}, Distance(place, Position())});
            }
            return true;
        });
        std::erase_if(deadZombies, [&](ZombieInfo& dead) { return !dead.body || !Whirl(dead); });
    }
    // False once it has flung him.
    bool Whirl(ZombieInfo& dead) {
        const Vec3 out = (dead.body->Position() - dead.center).Flat().Normalized();
        const Vec3 tangent = Cross(Vec3::Up(), out);
        if (dead.dist < 1.8f) dead.dist += 0.5f * Time::Delta();
        dead.center += Vec3::Up() * (3 * Time::Delta());
        if (dead.center.y >= throwingAwayHeight) return Fling(dead, (tangent - Vec3::Up()) * 0.5f);
        const Vec3 goal = dead.center + Rotation::Euler(0, 360 * Time::Delta(), 0) * out * dead.dist;
        const Vec3 from = dead.body->Position() + Vec3::Up() * 0.1f;
        if (const auto wall = Physics::Raycast(from, goal - from, 0.2f, DDefine::WallLayerMask))
            return Fling(dead, wall->normal);
        dead.body->SetPosition(goal);
        return true;
    }
    static bool Fling(const ZombieInfo& dead, Vec3 way) {
        dead.body->MakeRagdoll(way * 10000, dead.body->Position());
        return false;
    }
    void Pull() const { Holds::DrawIn(Targets::InDisc(Position(), 10), Position(), 5, 1.2f); }
    void OnEnd() override {
        for (const ZombieInfo& dead : deadZombies)
            if (dead.body)
                Fling(dead, Cross(Vec3::Up(), (dead.body->Position() - dead.center).Flat().Normalized()));
    }

    std::set<ZombieHandle> caught;
    std::vector<ZombieInfo> deadZombies;
    float throwingAwayHeight = 0;
};
DESCRIBE(TornadoStrike)

}  // namespace Orvale
