#include "tests/support/battles.h"
#include "tests/support/crowd_watch.h"
#include "tests/support/gun_battle.h"

namespace Orvale::test {
namespace {

// tools/street.py measures all missions; docs/balance.md says what is aimed at.
TEST(Street, ShowsAnAveragePlayerThreeEnemiesForHalfOfTheTime) {
    GunBattle game{"mission11"};
    GunBattle::PlayAsPerson("AK47");
    CrowdWatch watch;
    for (const int mission : {12, 18, 33}) {
        game.StartBattle(mission);
        EXPECT_TRUE(FightWithBot(game, [&] { watch.Look(); }).isWin) << mission;
        LeaveResult(game);
    }
    EXPECT_GT(watch.ShareInView(), 0.4f);
}

}  // namespace
}  // namespace Orvale::test
