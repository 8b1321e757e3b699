#include "effects/eff_bullet_trail.h"
#include "effects/effect_pool_manager.h"
#include "effects/object_pool_manager.h"
#include "effects/particle_effects.h"
#include "engine/render/particle_system.h"
#include "engine/test/game.h"
#include "zombies/zombie_effect.h"

using namespace Orvale;
using engine::Colour, engine::ParticleSystem, engine::SceneObject, engine::Vec3;

TEST(HitEffects, BurstsAddUpAndIdleSystemsAreSwitchedOff) {
    engine::test::Game game;
    game.Spawn("Prefab/Effect/ParticleEffects");
    const auto& effects = ParticleEffects::instance();
    const auto sparks = effects->effBulletHitZombieProtected->Find<ParticleSystem>("spawm");
    for (int round = 0; round < 2; ++round) {
        effects->HitProtectedZombie(nullptr, {1, 0, 0});
        effects->HitProtectedZombie(nullptr, {2, 0, 0});
        EXPECT_EQ(sparks->LivingCount(), 10);
        game.Run(2.1f);
        EXPECT_FALSE(sparks->IsActive());
    }
}

TEST(HitEffects, TurnOutOfTheSideOfABox) {
    engine::test::Game game;
    const auto effect = SceneObject::Create("Effect");
    const std::pair<Vec3, Vec3> cases[] = {{{1, 0, 0}, {0, 90, 0}},  {{-1, 0, 0}, {0, 270, 0}},
                                           {{0, 1, 0}, {-90, 0, 0}}, {{0, -1, 0}, {-270, 0, 0}},
                                           {{0, 0, -1}, {}},         {{1, 0.9995f, 0}, {-90, 0, 0}},
                                           {{0.9f, 0, 0}, {}}};
    for (const auto& [point, angles] : cases) {
        ParticleEffects::DirectionEff(*effect, point, 2, 2, 2, "z");
        EXPECT_TRUE(effect->LocalTurn() == engine::Rotation::Euler(angles)) << point.x << " " << point.y;
    }
}

TEST(BulletTrail, LivesAsLongAsItFliesAndReadsColours) {
    engine::test::Game game;
    const auto trail = game.Spawn<Eff_BulletTrail>("Prefab/Effect/BulletTrail");
    const auto particles = trail->Get<ParticleSystem>();
    trail->Emit({0, 0, 30}, 30, 0, 0.05f, false);
    trail->Emit({0, 0, 30}, 30, 60, 0.05f, false);
    game.Run(0.45f);
    EXPECT_EQ(particles->LivingCount(), 1);
    game.Run(0.1f);
    EXPECT_EQ(particles->LivingCount(), 0);
    for (const char* wrong : {"255:0:0", "255:x:0:255", ""}) {
        trail->SetColor("255:0:0:255");
        EXPECT_EQ(particles->StartColour(), Colour::Hex(0xFF0000));
        trail->SetColor(wrong);
        EXPECT_EQ(particles->StartColour(), Eff_BulletTrail::DEFAULT_COLOR);
    }
}

TEST(EffectPool, ATimedReturnLeavesAReusedCopyToItsNewUser) {
    engine::test::Game game;
    EffectPoolManager& pool = *EffectPoolManager::instance();
    for (const auto timed :
         {&EffectPoolManager::DeSpawnEffByTime, &EffectPoolManager::DeSpawnEffByUnscaledTime}) {
        const auto first = pool.SpawnEff("Prefab/Effect/Aura");
        (pool.*timed)(first, 1);
        pool.DeSpawnEff(first);
        ASSERT_EQ(pool.SpawnEff("Prefab/Effect/Aura"), first);
        game.Run(1.5f);
        EXPECT_TRUE(first->IsActive());
        (pool.*timed)(first, 1);
        game.Run(1.5f);
        EXPECT_FALSE(first->IsActive());
    }
    EXPECT_FALSE(pool.SpawnEff("Prefab/Effect/Nothing"));
    const auto stranger = SceneObject::Create("Stranger");
    pool.DeSpawnEff(stranger);
    game.Frame();
    EXPECT_FALSE(stranger);
}

TEST(ObjectPool, HandsOutTheOldestThatStillLives) {
    engine::test::Game game;
    const auto pool = game.Add<ObjectPoolManager>();
    const auto gone = SceneObject::Create("Arm"), kept = SceneObject::Create("Arm");
    pool->Add("Arm", *gone);
    pool->Add("Arm", *kept);
    gone->DestroyNow();
    EXPECT_EQ(pool->Get("Arm"), kept);
    EXPECT_TRUE(kept->IsActive());
    EXPECT_FALSE(pool->Get("Arm"));
}

TEST(Blood, StainsShareOneObjectWhichIsReplacedWhenItIsGone) {
    engine::test::Game game;
    ZombieEffect& blood = *ZombieEffect::instance();
    engine::SpawnPool& pool = EffectPoolManager::instance()->pool();
    for (int battle = 0; battle < 2; ++battle) {
        blood.SpawnBloodGroundDecal({}, Vec3::Up(), false);
        blood.SpawnBloodGroundDecal({}, {0.707f, 0.707f, 0}, false);
        blood.SpawnBloodGroundDecal({}, Vec3::Right(), false);
        blood.SpawnBloodWallDecal({}, {0.707f, 0.707f, 0}, nullptr);
        game.Run(1);
        ASSERT_EQ(pool.Spawned().size(), 1u);
        EXPECT_EQ(pool.Spawned()[0]->GetBelow<ParticleSystem>()->LivingCount(), 2);
        pool.Clear();
    }
}
