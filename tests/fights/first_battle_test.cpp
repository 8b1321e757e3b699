#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

TEST(FirstBattle, AWinPaysAndOpensTheNextMissionAlsoAfterARestart) {
    RealGame game("mission3");
    game.StartBattle(3);
    const std::int64_t cash = DSystem::instance()->gameMoney() + Gameplay::instance()->currBattle->gamemoney;
    ASSERT_TRUE(FightWithBot(game).isWin);
    LeaveResult(game);
    for (const char* when : {"on the map", "after a restart"}) {
        auto& data = *DSystem::instance()->userData;
        EXPECT_EQ(DSystem::instance()->gameMoney(), cash) << when;
        EXPECT_EQ(data.BattleCompletedVal().Max(), 3) << when;
        EXPECT_EQ(data.GetDicByBattleId(4).battleInfoID, 4) << when;
        game.Restart();
        game.GoToMap();
    }
}

}  // namespace
