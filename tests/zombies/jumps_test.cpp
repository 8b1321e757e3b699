#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_position.h"
#include "tests/support/gun_battle.h"

namespace Orvale::test {
namespace {

constexpr int kOnRoof = 8, kBehindWall = 9;

// The place, for its scene; the row; the spawn point.
class Jumps : public testing::TestWithParam<std::tuple<int, int, int>> {};

TEST_P(Jumps, BringAnEnemyDownToThePlayer) {
    constexpr int mission = 12;  // not on the map yet
    const auto [place, row, point] = GetParam();
    GunBattle game("mission11");
    ConfigManager::instance()->configBattle()->GetConfigByID(mission, true, MissionType::Normal)->idPosition =
        place;
    float wait = 1;
    for (ConfigMissionRecord* slot :
         ConfigManager::instance()->configMission()->GetConfigByMission(mission)) {
        slot->IDZombie = row, slot->Position = point, slot->Wave = 1;
        slot->timeWaitingSpawn = std::exchange(wait, 100'000);
        slot->strAction.clear();
    }
    game.Begin(mission);
    ASSERT_EQ(int(DSystem::instance()->curSceneID),
              ConfigManager::instance()->configPosition()->GetConfigByID(place)->idScene);
    const auto acting = [] { return ZombiePoolManager::Instance()->ZombiesActive(); };
    game.RunUntil([&] { return !acting().empty(); }, "the enemy");
    const auto enemy = acting().front();

    game.Run(0.2f);

    float highest = 0, longestStep = 0;
    engine::Vec3 last = enemy->bodyPart->Position();
    game.RunUntil(
        [&] {
            const engine::Vec3 now = enemy->bodyPart->Position();
            highest = std::max(highest, now.y);
            longestStep = std::max(longestStep, Distance(std::exchange(last, now), now));
            return game.Player().CurrentHpRate() < 1;
        },
        "his blow", 60);
    EXPECT_GT(highest, point == kOnRoof ? 3.5f : 1.9f);
    EXPECT_LT(longestStep, 0.8f);
    EXPECT_NEAR(enemy->Object().Position().y, 0, 0.3f);
}

INSTANTIATE_TEST_SUITE_P(InShippedScenes, Jumps,
                         testing::Combine(testing::Values(1, 2, 4, 7, 8), testing::Values(1, 7),
                                          testing::Values(kOnRoof, kBehindWall)));

}  // namespace
}  // namespace Orvale::test
