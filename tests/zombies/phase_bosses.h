#pragma once

#include <string>

#include "config/tables/battles/config_battle.h"
#include "core/is_one_of.h"
#include "tests/support/arena.h"

namespace Orvale::test {

// Battles with one boss who follows a list of actions.
class PhaseBosses : public testing::Test {
protected:
    using Enemy = Arena::Enemy;

    static void Prepare(const std::string& bossStr) {
        BattleConfig& battle =
            *ConfigManager::instance()->configBattle()->GetConfigByID(11, true, MissionType::Normal);
        battle.bossStr = bossStr;
        battle.strSetWeather = "0";  // it would change the fog
    }
    template <class Condition>
    static void Await(Arena& game, const Condition& condition, const std::string& what, float seconds = 60) {
        const auto holds = [&] {
            game.Player().SetCurHP(game.Player().maxHP());
            return condition();
        };
        game.RunUntil(holds, what, seconds);
    }
    // One whose fight has begun, with so much left of his health.
    static Enemy EnterFight(Arena& game, int kind, double health) {
        const Enemy boss = game.Enter(kind, 20);
        Await(
            game, [&] { return !boss->isImmune(); }, "the fight");
        boss->SetCurTotalHP(boss->totalHP * health);
        return boss;
    }
    static bool IsOpen(const ZombieBase& boss, ZombiePart part) {
        return IsOneOf(part, boss.GetWeakpointParts());
    }
};

}  // namespace Orvale::test
