// A clock on the ground: whoever stands around it moves slowly, and is struck each second.

#include <map>

#include "engine/core/time.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class DeathTimer : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const GunSkills& gun = launch->skin;
        std::map<ZombieHandle, float> nextTick;  // of those who are inside
        for (const float end = Time::Now() + static_cast<float>(gun.DeathTimerLifetime); Time::Now() < end;) {
            const Targets::Zombies there = Targets::InDisc(Position(), range);
            Holds::Keep(there, {.kind = Hold::Slow, .strength = gun.DeathTimerSlowRate}, this);
            std::map<ZombieHandle, float> inside;
            for (const auto& enemy : there) {
                const auto known = nextTick.find(enemy);
                float next = known == nextTick.end() ? 0 : known->second;
                if (next <= Time::Now()) {
                    next = Time::Now() + 1;
                    Hit(*enemy, 1, {.push = 0});
                }
                inside[enemy] = next;
            }
            nextTick = inside;
            co_await NextFrame();
        }
    }
    float range = 3;
};
DESCRIBE(DeathTimer, range)

}  // namespace Orvale
