#pragma once

#include "debug/cheats/fast_play.h"
#include "game/events/zombie_events.h"
#include "skills/frame/burns.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/skill_manager.h"
#include "tests/support/arena.h"

namespace Orvale::test {

// An arena in which the player holds a gun whose skin has a skill. In the game a hit starts the skill at
// random; here the test starts it.
class SkillBattle : public Arena {
public:
    static constexpr double kDamage = 100;  // the damage of the hit that starts the skill

    SkillBattle(const std::string& gun, int skin, DamageType kind, const std::vector<int>& rows = {1})
        : Arena(rows, gun,
                [&] {
                    FastPlay::SetIsCheatSkill(true);  // skills no longer depend on a random number
                    Equip(/*slot=*/0, gun, skin);
                }),
          kind(kind) {}

    // Starts the skill, as if the gun had hit this enemy.
    void SetOff(ZombieBase& enemy, double damage = kDamage) const {
        SkillManager& skills = *Player().skillMng;
        skills.FailToInitSkill(kind);  // in spite of its name, only ends the cooldown since the last skill
        skills.InitSkill(
            kind, {.player = Player(), .zombie = enemy, .damage = damage, .pointHit = enemy.Position()});
    }
    // The health that an enemy has lost, as a multiple of kDamage.
    static double Taken(const ZombieBase& enemy) { return (enemy.TotalHP() - enemy.CurTotalHP()) / kDamage; }

    // The objects of skills that are in the battle at the moment, such as drones and meteors.
    static std::vector<engine::Ref<SkillItem>> Out() {
        auto items = engine::FindAll<SkillItem>();
        std::erase_if(items, [](const auto& item) { return !item->IsOut(); });
        return items;
    }

    // Waits until nothing of a skill is in the battle, and no skill holds or burns an enemy.
    void RunUntilAllIsOver() {
        Run(2);  // seconds: some skills begin a little later than the hit
        RunUntil([] { return Out().empty() && Holds::Count() == 0 && Burns::Count() == 0; },
                 "the skill's end", 70);
    }

    const DamageType kind;  // the skill
};

}  // namespace Orvale::test
