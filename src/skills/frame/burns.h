#pragma once

#include "core/singleton_mono.h"
#include "skills/frame/skill_launch.h"

namespace Orvale {

// A fire that a skill sets: it strikes again and again, each time with the skill's damage of that moment.
struct TickingBurn {
    float seconds = 5;
    float factor = 1;     // of the damage, in a second
    float every = 0.25f;  // seconds between two strikes
    int shows = 2;        // the number of one strike in so many
    bool flinches = false;
    const char* look = "Burning";
    float slow = 0;                  // what is left of his speed while he burns; 0: all
    engine::TemplateRef touch = {};  // an effect that each strike leaves on him
};

// Who burns by which skill: once by each, so a new fire of the same one takes the place of the last, in its
// beat. It ends with its time, its bearer or the battle.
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
        float until = 0, next = 0;  // game time
        int strikes = 0;
    };

    void OnFrame() override;
    static void Strike(const Entry& entry);

    std::vector<Entry> entries;
};

}  // namespace Orvale
