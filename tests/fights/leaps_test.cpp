// Fights in which somebody once leapt, sprang into being or vanished before the player's eyes.
#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "tests/support/leap_watch.h"

namespace Orvale::test {
namespace {

const char* Asked(const char* variable, const char* usual) {
    const char* asked = std::getenv(variable);
    return asked ? asked : usual;
}

// With bats, the Troll, the Butcher, sharks, jumpers and the mad genius.
TEST(Leaps, NobodyInSightMakesOne) {
    GunBattle game{"mission11"};
    GunBattle::PlayAsPerson("AK47");
    engine::log::SetLeast(engine::log::Level::Error);
    engine::Random::Seed(std::strtoull(Asked("ORVALE_LEAPS_SEED", "1"), nullptr, 10));
    for (const auto& mission : engine::Split(Asked("ORVALE_LEAPS", "17,20,40,61,67,76"), ",")) {
        LeapWatch watch;
        game.StartBattle(*engine::ParseInt(mission));
        FightWithBot(game, [&] { watch.Look(); });
        EXPECT_THAT(watch.Found(), testing::IsEmpty()) << "in mission " << mission;
        LeaveResult(game);
    }
}

}  // namespace
}  // namespace Orvale::test
