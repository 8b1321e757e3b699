#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/core/log.h"
#include "engine/text/text.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "tests/support/leap_watch.h"

namespace Orvale::test {
namespace {

TEST(Leaps, NobodyInSightLeaps) {
    GunBattle game{"mission11"};
    GunBattle::PlayAsPerson("AK47");
    engine::log::SetLeast(engine::log::Level::Error);
    const char* asked = std::getenv("ORVALE_LEAPS");
    for (const auto& mission : engine::Split(asked ? asked : "12,20", ",")) {
        LeapWatch watch;
        game.StartBattle(*engine::ParseInt(mission));
        FightWithBot(game, [&] { watch.Look(); });
        std::cout << mission << ": " << watch.Found().size() << std::endl;
        for (const auto& leap : watch.Found()) std::cout << "  " << leap << std::endl;
        LeaveResult(game);
    }
}

}  // namespace
}  // namespace Orvale::test
