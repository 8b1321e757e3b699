// A deer gallops past the player towards an enemy, and then straight on. It hurts everybody in its way and
// pushes him aside.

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
    static constexpr float kRuns = 5;     // seconds
    static constexpr float kRest = 0.2f;  // seconds before the deer can hurt the same enemy again
    static constexpr float kAside = 150;  // force to the side; 100 pushes an enemy by a metre

    Routine<> Live() override {
        constexpr float kHeight = 1.5f;  // metres
        timer.clear();
        reachtarget = false;
        const ZombieHandle target = launch->target;
        for (float age = 0; age < kRuns; age += Time::Delta()) {
            if (!reachtarget && target.IsAlive()) SetTurn(Rotation::Look(Goal(*target) - Position()));
            SetPosition(Position() + Object().Forward() * (speed * Time::Delta()));
            for (const auto& enemy : Targets::OnLine(Position(), Position() + Vec3::Up() * kHeight, reach))
                Trample(*enemy);
            co_await NextFrame();
        }
    }

    // The deer runs on the ground. If the enemy hangs from a ceiling, the deer runs up to him through the
    // air.
    static Vec3 Goal(ZombieBase& enemy) {
        return enemy.traits->hangsHigh ? enemy.HeadPosition() : enemy.Position();
    }

    void Trample(ZombieBase& enemy) {
        reachtarget |= launch->target.Get() == &enemy;
        float& nextHit = timer[&enemy];
        if (Time::Now() < nextHit) return;
        nextHit = Time::Now() + kRest;
        Effect::Play(impact, Targets::AimPoint(enemy));
        Hit(enemy);
        const Vec3 right = Object().Right();
        const float side = Dot(right, enemy.Position() - Position()) < 0 ? -1 : 1;
        if (!enemy.isDead() && Targets::CanHold(enemy)) Holds::Push(enemy, right * side, kAside);
    }

    float speed = 12, reach = 1;  // metres a second, and metres to each side
    TemplateRef impact;
    std::map<ZombieHandle, float> timer;  // the game time from which each enemy can be hurt again
    bool reachtarget = false;             // whether the deer has reached its enemy; then it runs straight on
};
DESCRIBE(DeerPet, speed, reach, impact)

}  // namespace Orvale
