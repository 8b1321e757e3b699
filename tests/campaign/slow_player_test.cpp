// The bot shoots enemies long before they arrive. A person often doesn't, so each must get all the way.
#include <gtest/gtest.h>

#include <cstdlib>

#include "battle/props/obstacle_door.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_mission.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {
namespace {

// Each place and most kinds; ORVALE_SLOW_MISSIONS=80 takes every mission up to that one.
std::vector<int> WatchedMissions() {
    const char* asked = std::getenv("ORVALE_SLOW_MISSIONS");
    if (kIsSanitized) return {27};
    if (!asked) return {9, 18, 27, 36};
    constexpr int kOverNurtured = 54;  // there who isn't hurt dies of it
    std::vector<int> all;
    for (int mission = 3; mission <= std::atoi(asked); ++mission)
        if (mission != kOverNurtured) all.push_back(mission);
    return all;
}

}  // namespace

class SlowPlayer : public testing::TestWithParam<int> {};

// An enemy that is stuck logs an error.
TEST_P(SlowPlayer, WinsAndNoEnemyGetsStuckOnItsWay) {
    constexpr float kPatience = 45;
    RealGame game("modes");
    game.StartBattle(GetParam());
    DSystem& me = *DSystem::instance();
    CheatManager::instance()->SetIsImmortal(true);
    for (int round = 0; round < 60 && !me.IsGameEnd(); ++round) {
        game.Run(kPatience);
        if (me.IsGameEnd()) break;
        me.zombilePool->KillAllActiveZombies(me.player.Get());
        for (const auto& enemy : engine::FindAll<ZombieBase>())  // one blow is not enough for two heads
            if (enemy && enemy->IsLiving()) enemy->SetCurTotalHP(0), enemy->DeadImmediately();
    }
    EXPECT_TRUE(me.IsWin());
}
INSTANTIATE_TEST_SUITE_P(Missions, SlowPlayer, testing::ValuesIn(WatchedMissions()),
                         testing::PrintToStringParamName());

TEST(SlowPlayerInTheCity, IsNotDrilledThroughAFarDoor) {
    constexpr int kDriller = 181, kBehindDoor = 7;
    RealGame game("modes");
    game.GoToMap();
    ConfigMissionRecord& first = *ConfigManager::instance()->configMission()->GetConfigByMission(27).front();
    first.IDZombie = kDriller;
    first.Position = kBehindDoor;
    game.StartBattle(27);
    const auto isDoorDown = [] {
        return std::ranges::any_of(engine::FindAll<ObstacleDoor>(), [](const auto& door) {
            return !door->IsStanding() && door->Position().x > 7;
        });
    };
    game.RunUntil(isDoorDown, "the driller's door");
    EXPECT_EQ(DSystem::instance()->player->CurrentHpRate(), 1);
}

}  // namespace Orvale::test
