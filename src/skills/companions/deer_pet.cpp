// A deer gallops past the player at an enemy and on, and knocks aside whoever is in its way.

#include <map>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

class DeerPet : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float kRuns = 5, kRest = 0.2f, kAside = 150;

    Routine<> Live() override {
        timer.clear();
        reachtarget = false;
        const ZombieHandle target = launch->target;
        for (float age = 0; age < kRuns; age += Time::Delta()) {
            if (!reachtarget && target.IsAlive()) SetTurn(Rotation::Look(Goal(*target) - Position()));
            SetPosition(Position() + Object().Forward() * (speed * Time::Delta()));
            for (const auto& enemy : Targets::OnLine(Position(), Position() + Vec3::Up() * 1.5f, reach))
                Trample(*enemy);
            co_await NextFrame();
        }
    }

    // It runs on the ground, but up to those who hang high.
    static Vec3 Goal(ZombieBase& enemy) {
        return enemy.traits->hangsHigh ? enemy.HeadPosition() : enemy.Position();
    }

    void Trample(ZombieBase& enemy) {
        reachtarget |= launch->target.Get() == &enemy;
        float& free = timer[&enemy];
        if (Time::Now() < free) return;
        free = Time::Now() + kRest;
        Effect::Play(impact, Targets::AimPoint(enemy));
        Hit(enemy);
        const Vec3 right = Object().Right();
        const float side = Dot(right, enemy.Position() - Position()) < 0 ? -1 : 1;
        if (!enemy.isDead() && Targets::CanHold(enemy)) Holds::Push(enemy, right * side, kAside);
    }

    float speed = 12, reach = 1;
    TemplateRef impact;
    std::map<ZombieHandle, float> timer;  // when each may be hit again
    bool reachtarget = false;
};
DESCRIBE(DeerPet, speed, reach, impact)

}  // namespace Orvale
