#include <gtest/gtest.h>

#include "config/tables/enemies/config_zombie.h"
#include "engine/render/camera.h"
#include "tests/support/arena.h"

namespace Orvale::test {
namespace {

using Enemies = ZombiePoolManager::List;
using engine::Vec3;

TEST(EnemyPool, AnswersByDistanceAndByTheView) {
    Arena game;
    const auto far = game.Stand(12), near = game.Stand(5), aside = game.Stand(6, 4);
    game.AimAt(near->bodyPart->Position());
    game.Frame();
    ZombiePoolManager& pool = *ZombiePoolManager::Instance();
    engine::SceneObject& eye = engine::Camera::Main()->Object();

    EXPECT_EQ(pool.GetLivingZombie(), (Enemies{far, near, aside})) << "not those that are parked";
    EXPECT_EQ(pool.GetZbByDistance(eye), (Enemies{near, aside, far}));
    EXPECT_EQ(pool.GetActiveZombieNearest(2), (Enemies{near, aside}));
    EXPECT_EQ(pool.GetActiveZombieNearest(9).size(), 3u);
    EXPECT_EQ(pool.FindZombiesNearPlayerByAngle(20, &eye), (Enemies{far, near}));
    EXPECT_EQ(pool.FindZombiesNearPlayerByAngle(20, 8, &eye, ZombiePart::Head), Enemies{near});
    EXPECT_EQ(pool.FindZombiesNearCustomEyeByAngle(60, 9, eye), (Enemies{near, aside}));
    EXPECT_EQ(pool.GetFarestZombie(eye, 20), far);
    EXPECT_EQ(pool.FindHitZombie(), near);
    EXPECT_EQ(pool.FindZombieNearThisPos(near->Position(), near.Get()), aside);

    const Vec3 overhead = near->Position() + Vec3::Up() * 10;
    EXPECT_FALSE(pool.IsZombieNearThisPos(overhead, 2));
    EXPECT_EQ(pool.GetZombieInHorizontalRange(overhead, 2, {far}), (Enemies{far, near}));
    EXPECT_TRUE(pool.GetZombieInRange(overhead, 30, true, 2).empty());
    EXPECT_EQ(pool.GetZombieInRangeByPart(near->HeadPosition(), 0.7f, ZombiePart::Head), Enemies{near});
}

TEST(EnemyPool, JudgesThePlayersDanger) {
    Arena game;
    const ZombiePoolManager& pool = *ZombiePoolManager::Instance();
    EXPECT_TRUE(pool.isSafeToReload({}, 100));
    const auto enemy = game.Enter(1, 12);
    const Vec3 place = enemy->Position() + Vec3::Forward() * 6;
    const float arrival = 4 / enemy->moveSpeed, blow = enemy->zombieConfig->damage;
    EXPECT_NEAR(pool.overwhelmingRatio(place), 0.25f, 1e-4f);
    EXPECT_TRUE(pool.isSafeToReload(place, arrival - 0.1f));
    EXPECT_FALSE(pool.isSafeToReload(place, arrival + 0.1f));

    EXPECT_FALSE(pool.isIncomingDamageDangerous(20, place, 1));
    enemy->hasAttackPlayer = true;
    EXPECT_EQ(pool.incomingDamage(), blow);
    EXPECT_TRUE(pool.isIncomingDamageDangerous(20, place, 20 + blow));
    EXPECT_FALSE(pool.isIncomingDamageDangerous(20, place, 21 + blow));

    enemy->SetCurTotalHP(200);
    EXPECT_TRUE(pool.isRageSafe(11, false, true));
    EXPECT_FALSE(pool.isRageSafe(10, false, true));
    EXPECT_TRUE(pool.isRageSafe(10, true, false));
}

TEST(EnemyPool, ListsOnlyWhatWasInitialisedAndKeepsTheTemplatesOfItsBattle) {
    Arena game;
    ZombiePoolManager& pool = *ZombiePoolManager::Instance();
    const Enemies listed = pool.zombiesSpawned;
    EXPECT_FALSE(pool.CacheZombieType(ZombieModel::Dog, 1, {}, true, 1));
    const auto bare = pool.CacheZombieType(ZombieModel::Homeless, 1, {}, false, 1);
    EXPECT_EQ(pool.zombiesSpawned, listed);
    EXPECT_EQ(pool.Zombies().back(), bare->Get<ZombieBase>());

    pool.LoadZombiePrefab(
        *ConfigManager::instance()->configZombie()->GetConfigByZombieModel(ZombieModel::Dog), false);
    ZombiePoolManager::PoolSize() = 1;
    pool.ClearZombieBoss();
    EXPECT_TRUE(pool.IsOverloadPool());
    pool.ClearZombiePrefabsBattle();
    EXPECT_FALSE(pool.IsOverloadPool());

    pool.DeSpawnAllZombie();
    EXPECT_TRUE(pool.Zombies().empty());
    EXPECT_TRUE(game.Enter(1)->IsLiving());
}

// Names are for code that asks for a kind.
TEST(EnemyPool, AKindNeedsNoName) {
    constexpr int kRow = 8;
    constexpr ZombieModel kNameless{200};
    Arena game({kRow}, "AK47", [] {
        ZombieRecord& row = *ConfigManager::instance()->configZombie()->GetZombieRecord(kRow);
        row.zombieType = engine::Index(kNameless);
        engine::Template::Named(row.resourcesPath)->Content().Get<ZombieBase>()->zombieModel = kNameless;
    });
    const auto enemy = game.Enter(kRow);
    EXPECT_EQ(enemy->ZOMBIE_TYPE(), kNameless);
    game.Hit(*enemy, ZombiePart::Head, 1e6);
    game.WaitUntilGone(*enemy);

    ZombiePoolManager& pool = *ZombiePoolManager::Instance();
    ZombieRecord another = *enemy->zombieConfig;
    ++another.zombieType;
    pool.LoadZombiePrefab(another, false);
    ZombiePoolManager::PoolSize() = 1;
    EXPECT_TRUE(pool.IsOverloadPool());
    pool.ClearZombiePrefabsBattle();
    EXPECT_FALSE(pool.IsOverloadPool());
}

}  // namespace
}  // namespace Orvale::test
