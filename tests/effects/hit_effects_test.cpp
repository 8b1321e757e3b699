#include "effects/eff_bullet_trail.h"
#include "effects/effect_pool_manager.h"
#include "effects/hits/eff_common.h"
#include "effects/object_pool_manager.h"
#include "effects/particle_effects.h"
#include "engine/render/material.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "services/auto_detect_country.h"
#include "unused/effects/bullet_trail.h"
#include "unused/effects/hits/eff_boss_drop.h"
#include "unused/effects/particle_showing_controller.h"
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

TEST(HitEffects, BloodIsGreenOrAbsentWhereGoreIsNotAllowed) {
    for (const bool isBanned : {false, true}) {
        engine::test::Game game;
        *AutoDetectCountry::AutoCountryUseLanguages =
            isBanned ? CountryUseLanguages::KR : CountryUseLanguages::None;
        const auto blood =
            game.FromJson(R"({"ParticleSystem": {"effect": "Effects/Sparks", "playOnStart": false},
            "Eff_ChangeParColor": {}, "Eff_BeShot_02": {"splashyBloodDrops": "."}})");
        blood->Get<EnvHitEff>()->Emit();
        EXPECT_EQ(blood->Get<ParticleSystem>()->StartColour(), Colour::Hex(isBanned ? 0x00FF00 : 0xFF0000));
        EXPECT_EQ(blood->Get<ParticleSystem>()->LivingCount(), isBanned ? 0 : 5);
    }
}

TEST(HitEffects, WhereBloodMustBeGreenEachHitBleedsSo) {
    using enum EffectID;
    engine::test::Game game;
    game.Add<DSystem>();
    for (const bool isBanned : {false, true}) {
        *AutoDetectCountry::AutoCountryUseLanguages =
            isBanned ? CountryUseLanguages::KR : CountryUseLanguages::None;
        for (const EffectID red : {BeShoot_Normal_Blood_High, BeShoot_HeadShot_Dead_High, BeShoot_Dead_High}) {
            const std::string path = DUtil::GetPathEffByID(EffectPoolManager::ForThisDevice(red));
            EXPECT_EQ(path.ends_with("Green"), isBanned) << path;
        }
    }
}

TEST(HitEffects, ADropFliesToItsPlaceThenRisesAndFades) {
    engine::test::Game game;
    const auto drop = game.FromJson(R"({"Sprite": {}, "Eff_BossDrop": {"image": ".", "disappearSpeedY": 0.01,
        "AlphaCurve": [[0, 1], [1, 0]], "DisappearCurve": [[0, 1], [1, 1]]}})");
    drop->Get<Eff_BossDrop>()->SetInitPosition({10, 0, 0}, "5");
    game.Frame();
    EXPECT_EQ(drop->Position(), Vec3(10, 3, 0));
    game.Run(1.6f);
    EXPECT_LT(Distance(drop->Position(), drop->Get<Eff_BossDrop>()->Destination + Vec3{0, 0.7f, 0}), 0.5f);
    EXPECT_EQ(drop->Get<engine::Sprite>()->Colour().a, 0);
}

TEST(HitEffects, AScaledOneReturnsToTheSizeThatItCameWith) {
    engine::test::Game game;
    const auto effect = game.FromJson(R"({"Eff_Common": {"main": "Main", "subs": ["Sub"]}, "children": [
        {"name": "Main", "scale": [2, 2, 2], "ParticleSystem": {"effect": "Effects/Sparks"}},
        {"name": "Sub", "scale": [3, 3, 3], "ParticleSystem": {"effect": "Effects/Sparks"}}]})");
    effect->Get<EnvHitEff>()->Play(5, 6);
    EXPECT_EQ(effect->Find("Sub")->LocalScale().x, 6);
    effect->Get<EnvHitEff>()->Play(Eff_Common::kAbsent, Eff_Common::kAbsent);
    EXPECT_EQ(effect->Find("Main")->LocalScale().x, 2);
    EXPECT_EQ(effect->Find("Sub")->LocalScale().x, 3);
}

TEST(ShaderNumbers, AreSetOrRunOn) {
    engine::test::Game game;
    const auto thing = game.FromJson(
        R"({"Sprite": {}, "BulletTrail": {"Key": "Flown"}, "OffsetShader": {"Key": "Offset", "Speed": 2}})");
    thing->Get<BulletTrail>()->SetMaterialTimeVal(0.25f);
    thing->Get<OffsetShader>()->Run([] { return 0.5f; });
    game.Run(1);
    const engine::Material& material = thing->Get<engine::Sprite>()->OwnMaterial();
    EXPECT_EQ(material.Number("Flown"), 25);
    EXPECT_NEAR(material.Number("Offset"), 2, 0.05f);
}

TEST(ScreenEffects, OfSeveralRequestsInAFrameTheLastCounts) {
    engine::test::Game game;
    game.Add<DSystem>();
    ParticleShowingController& effects = *ParticleShowingController::Instance();
    const auto item = game.Add<ParticleEffectItem>();
    const auto isShownAfter = [&](auto request, std::initializer_list<int> depths) {
        for (const int depth : depths) (effects.*request)(depth);
        game.Run(0.1f);
        return item->IsActive();
    };
    effects.AddEffect(item);
    EXPECT_FALSE(isShownAfter(&ParticleShowingController::DisableEfffect, {1, 0}));
    EXPECT_FALSE(isShownAfter(&ParticleShowingController::EnableEffects, {0, 1}));
    EXPECT_TRUE(isShownAfter(&ParticleShowingController::EnableEffects, {0}));
    EXPECT_TRUE(isShownAfter(&ParticleShowingController::RemoveEffect, {0}));
    EXPECT_TRUE(isShownAfter(&ParticleShowingController::DisableEfffect, {0}));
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
