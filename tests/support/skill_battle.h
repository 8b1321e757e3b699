#pragma once

#include "debug/cheats/fast_play.h"
#include "game/events/zombie_events.h"
#include "skills/frame/burns.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/skill_manager.h"
#include "tests/support/arena.h"

namespace Orvale::test {

// An arena in which the player holds a gun whose skin has a skill, and the test says when it comes.
class SkillBattle : public Arena {
public:
    static constexpr double kDamage = 100;  // of the hit that sets it off

    SkillBattle(const std::string& gun, int skin, DamageType kind, const std::vector<int>& rows = {1})
        : Arena(rows, gun,
                [&] {
                    FastPlay::SetIsCheatSkill(true);
                    Equip(0, gun, skin);
                }),
          kind(kind) {}

    void SetOff(ZombieBase& enemy, double damage = kDamage) const {
        SkillManager& skills = *Player().skillMng;
        skills.FailToInitSkill(kind);  // however short ago the last one was
        skills.InitSkill(
            kind, {.player = Player(), .zombie = enemy, .damage = damage, .pointHit = enemy.Position()});
    }
    // What an enemy has lost, in multiples of that hit.
    static double Taken(const ZombieBase& enemy) { return (enemy.TotalHP() - enemy.CurTotalHP()) / kDamage; }

    static std::vector<engine::Ref<SkillItem>> Out() {
        auto items = engine::FindAll<SkillItem>();
        std::erase_if(items, [](const auto& item) { return !item->IsOut(); });
        return items;
    }

    void RunUntilAllIsOver() {
        Run(2);  // some begin a little later
        RunUntil([] { return Out().empty() && Holds::Count() == 0 && Burns::Count() == 0; },
                 "the skill's end", 70);
    }

    const DamageType kind;
};

}  // namespace Orvale::test
