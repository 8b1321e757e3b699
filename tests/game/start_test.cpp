#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/real_game.h"

using namespace Orvale;

TEST(Start, LeadsToTheMapAndAgainAfterARestart) {
    test::RealGame game;
    game.GoToMap();
    DSystem::instance()->AddPayMoney(7, TradeFeature{});
    const auto gold = DSystem::instance()->payMoney();
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold);
}
