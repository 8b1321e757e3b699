// A clock lies on the ground. Enemies around it move slowly, and are struck once a second.

#include <map>

#include "engine/core/time.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class DeathTimer : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        constexpr float kBetweenStrikes = 1;  // seconds
        // The game time at which each enemy near the clock is struck again
        std::map<ZombieHandle, float> nextStrike;
        const float end = Time::Now() + static_cast<float>(gun.DeathTimerLifetime);
        while (Time::Now() < end) {
            const Targets::Zombies there = Targets::InDisc(Position(), range);
            // Slows exactly these enemies. Those who have left get their speed back.
            Holds::Keep(there, {.kind = Hold::Slow, .strength = gun.DeathTimerSlowRate}, this);
            // The new map leaves out those who have gone. When they come back, they are struck at once.
            std::map<ZombieHandle, float> nextOfThese;
            for (const auto& enemy : there) {
                const auto known = nextStrike.find(enemy);
                float next = known == nextStrike.end() ? 0 : known->second;
                if (next <= Time::Now()) {
                    next = Time::Now() + kBetweenStrikes;
                    Hit(*enemy, 1, {.push = 0});  // without a push, a dead enemy just falls
                }
                nextOfThese[enemy] = next;
            }
            nextStrike = nextOfThese;
            co_await NextFrame();
        }
    }
    float range = 3;  // metres
};
DESCRIBE(DeathTimer, range)

}  // namespace Orvale
