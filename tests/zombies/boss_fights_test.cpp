// How an average player fares against the bosses, with any gun: tools/boss_fights.py asks, and prints the
// table.
#include <cstdlib>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/text/text.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"

namespace {

using namespace Orvale;

// "15 AK47;20 Bee" are two fights. Whoever needs four minutes has lost.
TEST(BossFights, DISABLED_AsAsked) {
    constexpr float kLongest = 240;
    const char* const asked = std::getenv("ORVALE_FIGHTS");
    test::GunBattle game{"mission11"};
    for (const std::string& fight : engine::Split(asked ? asked : "15 AK47", ";")) {
        const std::vector<std::string> words = engine::Split(fight, " ");
        const int mission = std::stoi(words[0]);
        const BattleConfig& battle =
            *ConfigManager::instance()->configBattle()->GetConfigByID(mission, true, MissionType::Normal);
        DSystem::instance()->userData->GunLevel() = battle.suggestGunLevel;
        game.PlayAsPerson(words[1]);
        game.StartBattle(mission);
        const float begin = engine::Time::UnscaledNow();
        const test::Outcome outcome = test::FightWithBot(game, [&] {
            if (engine::Time::UnscaledNow() - begin > kLongest) Gameplay::instance()->Lose({});
        });
        std::printf("%s %d %.0f %.0f\n", fight.c_str(), outcome.isWin, outcome.seconds, outcome.health * 100);
        std::fflush(stdout);
        test::LeaveResult(game);
    }
}

}  // namespace
