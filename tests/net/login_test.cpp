// The day begins whatever the servers do.
#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "net/http_commands.h"
#include "net/network_infos.h"
#include "services/auto_detect_country.h"
#include "shop/bank/shop_bank_view.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using test::GameServer, test::RealGame;
using Trouble = GameServer::Trouble;

namespace {

std::string DayOfTheGame() { return ServerConfigManager::instance()->Now().ToText("yyyy-MM-dd"); }
bool HasDay() { return DailyBonusManager::instance()->isConnectingSV; }

}  // namespace

TEST(Login, TakesTheServersTimeSwitchesAndCountry) {
    GameServer server;
    server.SetTime("2025/04/01 08:00:00");
    server.Announce();
    RealGame game("mission11");
    game.GoToMap();
    game.RunUntil(HasDay, "the day");
    EXPECT_EQ(DayOfTheGame(), "2025-04-01");
    EXPECT_TRUE(ServerConfigManager::instance()->IsEnableGiftCode);
    game.RunUntil([] { return *AutoDetectCountry::completedGetCountryCode; }, "the country");
    EXPECT_EQ(DSystem::instance()->countryAutoDetect, "DE");
    EXPECT_TRUE(ShopBankView::HideCategory()->empty());
}

TEST(Login, FallsBackToTheTimeService) {
    GameServer server;
    server.SetTime("2025/04/01 08:00:00");
    server.Plan("LOGIN", {Trouble::Error});
    server.Announce();
    RealGame game("mission11");
    game.GoToMap();
    game.RunUntil(HasDay, "the day");
    EXPECT_EQ(server.TimesAsked("time"), 1);
    EXPECT_EQ(DayOfTheGame(), "2025-04-01");
    EXPECT_EQ(ServerConfigManager::instance()->StatusForceUpdate, -1);
}

TEST(Login, GoesOnWhenNobodyAnswers) {
    GameServer server;
    for (const char* question : {"LOGIN", "time", "country"})
        server.Plan(question, {Trouble::OtherPage, Trouble::OtherPage});
    server.Announce();
    RealGame game("mission11");
    game.GoToMap();
    game.Run(3);
    EXPECT_FALSE(ServerConfigManager::instance()->HaveServerTime);
    game.StartBattle(12);
}
