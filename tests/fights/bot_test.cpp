#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_player_position.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

bool IsFighting() { return DSystem::instance()->isGameStarted && !DSystem::instance()->IsGameEnd(); }

TEST(Bot, WinsWithEachGun) {
    RealGame game("mission3");
    game.GoToMap();
    for (const ItemConfig* gun : ConfigManager::instance()->configItem()->GetAllConfig()) {
        SCOPED_TRACE(gun->picName);
        DSystem::instance()->UnlockGunByEvent(gun->idItem, 0, false);
        DSystem::instance()->CheckEquipIfNeed(gun->idItem);
        game.StartBattle(1);
        ASSERT_EQ(DSystem::instance()->player->gun->gunID, gun->idItem);
        EXPECT_TRUE(FightWithBot(game).isWin);
        LeaveResult(game);
        if (kIsSanitized) break;
    }
}

TEST(Bot, WithAWeakGunLosesAndTriesAgain) {
    RealGame game(
        "mission3",
        R"({"BattleCompleted": "1|29|", "highestMissionWonId": 29, "GunLevel": 1, "skip_tutorial": 1})");
    game.GoToMap();
    CheatManager::instance()->SetAuto(true);
    game.RunUntil(IsFighting, "the battle");
    EXPECT_FALSE(RunBattle(game).isWin);
    game.RunUntil(IsFighting, "another battle");
    EXPECT_EQ(DSystem::instance()->curBattleIDSelect, 30);
}

TEST(Bot, BacksOutOfAScreenThatCoversTheMap) {
    RealGame game("mission3");
    game.GoToMap();
    game.Play("tap settingBtn\nwait 1 seconds");
    CheatManager::instance()->SetAuto(true);
    game.RunUntil(IsFighting, "the battle");
}

// So the campaign wins from each.
TEST(Bot, EveryStandPointHasAMission) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    std::set<std::pair<int, int>> used;
    for (int mission = 1; mission <= 40; ++mission) {
        const BattleConfig& battle =
            *tables.configBattle()->GetConfigByID(mission, false, MissionType::Normal);
        used.emplace(tables.configPosition()->GetConfigByID(battle.idPosition)->idScene, battle.PlayerPos);
    }
    for (const auto* point : tables.configPlayerPos()->records)
        EXPECT_TRUE(used.contains({point->SceneId, point->PosIndex})) << point->PlayerPosId;
}

}  // namespace
