#pragma once

#include "core/singleton_mono.h"
#include "skills/frame/skill_launch.h"

namespace Orvale {

// How an enemy burns after a skill has set him on fire. The fire strikes him again and again. If a later hit
// gives the skill more damage, the next strikes have it, too.
struct TickingBurn {
    float seconds = 5;
    float factor = 1;                // the damage in a second, as a multiple of the skill's damage
    float every = 0.25f;             // seconds between two strikes
    int showsEach = 2;               // 2 shows the damage number of every second strike
    bool flinches = false;           // whether each strike makes the enemy flinch
    const char* look = "Burning";    // how the enemy looks while he burns (docs/effects.md)
    float slow = 0;                  // the part of the enemy's speed that is left; 0 doesn't slow him down
    engine::TemplateRef touch = {};  // an effect that is played on the enemy at each strike
};

// All fires that skills have set. An enemy burns only once by the same launch of a skill: a new fire replaces
// the last one, but keeps its rhythm. A fire ends after its time, at the enemy's death or with the battle.
class Burns : public SingletonMono<Burns> {
    DESCRIBED(SingletonMono)
public:
    static void Begin(ZombieBase& enemy, const TickingBurn& burn, const std::shared_ptr<SkillLaunch>& launch);
    static std::size_t Count() { return IsInstanceValid() ? instance()->entries.size() : 0; }

private:
    struct Entry {
        ZombieHandle enemy;
        std::shared_ptr<SkillLaunch> launch;
        TickingBurn burn;
        float until = 0, next = 0;  // the game times of the fire's end and of its next strike
        int strikes = 0;            // the number of strikes so far
    };

    void OnFrame() override;
    static void Strike(const Entry& entry);

    std::vector<Entry> entries;
};

}  // namespace Orvale
