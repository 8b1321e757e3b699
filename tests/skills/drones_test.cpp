/*
 * Plays each of the three drones through its round: it comes, shoots, leaves, returns when called
 * again, and goes when its player dies. A second test launches the scouts through the player's
 * skill and follows them from shooting to the dive. Both share a fixture that equips the drone
 * while the arena is set up and then names one enemy as the player's attacker.
 */
#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "engine/scene/scene.h"
#include "loading/bundle_util.h"
#include "skills/drones/base_drone.h"
#include "skills/drones/drone_manager.h"
#include "skills/drones/uav_fire_scout.h"
#include "tests/support/arena.h"

namespace {

using namespace Orvale;

class Drones : public testing::TestWithParam<int> {
protected:
    static double Loss(const test::Arena::Enemy& enemy) { return enemy->TotalHP() - enemy->CurTotalHP(); }

    Drones() { Gameplay::instance()->AddAttackingPlayerZombie(player.id, enemy); }

    // The function runs before the members below are built, so it may use nothing of them.
    test::Arena game{{1}, "AK47", [this] { DSystem::instance()->userData->equippedDrone = GetParam(); }};
    PlayerController& player = game.Player();
    const test::Arena::Enemy enemy = game.Stand(8);
};

TEST_P(Drones, ComeShootGoAndComeAgain) {
    const auto drone = DroneManager::Of(player);
    ASSERT_TRUE(drone);
    game.RunUntil([&] { return Loss(enemy) > 0; }, "a hit", 12);
    EXPECT_LT(Distance(drone->Position(), player.Position()), 7);
    game.RunUntil([&] { return !drone->IsOut(); }, "the end of its time", 15);
    game.RunUntil([&] { return drone->Position() == BaseDrone::HIDDEN_PLACE; }, "its way back", 6);
    game.RunUntil([&] { return drone->IsOut(); }, "its next call", 30);
    player.PlayerDead();
    EXPECT_FALSE(drone->IsOut());
}

TEST_P(Drones, TheScoutsShootThenDiveAndBurst) {
    // The equipped drone is put away, so that the damage measured below comes from the scouts.
    DroneManager::Of(player)->Deactive();
    player.gun->uavFireScoutShootDuration = 3;
    player.gun->uavFireScoutDmgRate = 50;
    const auto out = [] {
        return std::ranges::count_if(engine::FindAll<UAVFireScout>(),
                                     [](const auto& one) { return one->IsOut(); });
    };
    // Loading gives nothing until the bundle is there, and the launch needs it.
    const auto has = [] { return bool(BundleUtil::LoadGameObjectFromBundle("UAVFireScout", "UAVHunter")); };
    game.RunUntil(has, "the bundle", 5);
    player.LaunchSkill(DamageType::UAVFireScout, enemy.Get(), {}, 1);
    EXPECT_EQ(out(), 2);
    game.Run(1.5f);
    player.LaunchSkill(DamageType::UAVFireScout, enemy.Get(), {}, 1);  // their time begins anew
    EXPECT_EQ(out(), 2);
    // 4 seconds after the first launch, longer than the 3 they shoot, but 2.5 after the second.
    // They are out only because it began their time anew, and they are still two, not four.
    game.Run(2.5f);
    EXPECT_EQ(out(), 2);
    const double shot = Loss(enemy);
    EXPECT_GT(shot, 0);
    game.RunUntil([&] { return out() == 0; }, "the dive", 8);
    // With the rate at 50, the dive must add more than 40 times the gun's damage to what the shots
    // took.
    EXPECT_GT(Loss(enemy), shot + 40 * player.gun->damage);
}

INSTANTIATE_TEST_SUITE_P(Each, Drones, testing::Values(1, 2, 3));

}  // namespace
