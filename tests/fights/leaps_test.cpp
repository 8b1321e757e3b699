#include <gtest/gtest.h>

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
    const char* asked = std::getenv("ORVALE_LEAPS");
    engine::log::SetLeast(engine::log::Level::Error);
    for (const auto& mission : engine::Split(asked ? asked : "12,20", ",")) {
        LeapWatch watch;
        game.StartBattle(*engine::ParseInt(mission));
        FightWithBot(game, [&] { watch.Look(); });
        std::cout << mission << ": " << watch.Found().size() << std::endl;
        for (const auto& leap : watch.Found()) std::cout << "  " << leap.what << std::endl;
        LeaveResult(game);
    }
}

}  // namespace
}  // namespace Orvale::test
