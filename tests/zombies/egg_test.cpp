/*
 * Builds an egg from JSON and drives it by hand through growth, hatching and the player's aim. The
 * first test overdoes both LevelUp() and SignalHatching() to see that the extra calls change
 * nothing. The second puts the egg in front of the player and registers it with Gameplay, then
 * follows whether its collider is among the auto-aim's targets.
 */
#include <gtest/gtest.h>

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie_egg.h"
#include "core/is_one_of.h"
#include "player/auto_aim_manager.h"
#include "tests/support/arena.h"
#include "zombies/zombie_egg.h"

namespace Orvale::test {
namespace {

constexpr std::string_view kEgg = R"({
    "BoxCollider": {}, "FastCollider": { "colliderNodes": [{ "radius": 0.5 }] }, "ZombiePartDetectOnHit": {},
    "ParticleSystem": { "effect": "Effects/SpitDrops", "playOnStart": false },
    "ZombieEgg": { "boxCollider": ".", "fastCollider": ".", "hatchFx": ".", "explosionFx": ".", "levelUpFx": ".", "lvUpScaler": "Small",
        "eggInfos": [{ "view": "Small", "collider": ".", "fastCollider": "." }, { "view": "Big", "collider": ".", "fastCollider": "." }] },
    "children": [{ "name": "Small" }, { "name": "Big" }] })";

TEST(Egg, GrowsToItsLastLevelAndHatchesOnce) {
    Arena game;
    const auto egg = game.FromJson(kEgg)->Get<ZombieEgg>();
    ZombieEggRecord brood;
    brood.zombieId = 1, brood.amount = 3;
    egg->Init({&brood}, {});
    // The egg has two entries in eggInfos, so its levels are 0 and 1. The third call finds it at
    // the last one and must leave it there.
    for (int wave = 0; wave < 3; ++wave) {
        egg->LevelUp();
        game.Run(2);
    }
    EXPECT_EQ(egg->Level, 1);

    std::size_t hatched = 0;
    egg->OnHatched.Add([&](const auto& slots) { hatched += slots.size(); });
    egg->SignalHatching(false);
    // A second signal must not start a second brood: 3 slots are expected, not 6.
    egg->SignalHatching(false);
    EXPECT_FALSE(egg->IsHittable());
    game.Run(7);
    EXPECT_EQ(hatched, 3u);
}

TEST(Egg, IsLockedOnWhileItCanBeHit) {
    Arena game({1}, "AC12");
    const auto egg = game.FromJson(kEgg)->Get<ZombieEgg>();
    egg->SetPosition(game.Player().Position() + game.Player().Object().Forward() * 6);
    egg->Init({}, {});
    Gameplay::instance()->zombieEggs = {egg};
    const auto isLockedAfter = [&](float seconds) {
        game.Run(seconds);
        return IsOneOf(egg->fastCollider, game.Player().autoAimManager->listTarget);
    };
    EXPECT_TRUE(isLockedAfter(0.3f));
    game.Shoot();
    egg->LevelUp();
    // Growing takes the egg off the list for a while: it is gone at 0.3 seconds and back by 1.8.
    EXPECT_FALSE(isLockedAfter(0.3f));
    EXPECT_TRUE(isLockedAfter(1.5f));
}

}  // namespace
}  // namespace Orvale::test
