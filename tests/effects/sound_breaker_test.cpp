#include "effects/ef_gun_sound_breaker_lighting_01.h"
#include "effects/ef_gun_sound_ring_01.h"
#include "engine/render/solids.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"

using engine::Colour, engine::Ref, engine::SceneObject, Orvale::EF_GunSoundRing_01;

namespace {

TEST(SoundBreaker, RingsBuildUpWhileTheCoreBeginsToGlow) {
    engine::test::Game game;
    game.Add<Orvale::DSystem>();
    const Ref<SceneObject> gun = game.FromJson(R"({
        "EF_GunSoundRing_01": {"MainPar": "Rings", "Poss": ["A", "B"], "Enagy": "Core"},
        "children": [{"name": "Rings", "ParticleSystem": {"effect": "Effects/Dust", "playOnStart": false}},
                     {"name": "A", "at": [1, 0, 0]}, {"name": "B", "at": [2, 0, 0]},
                     {"name": "Core", "Solids": {}}]})");
    const auto ring = gun->Get<EF_GunSoundRing_01>();
    const auto rings = gun->Find<engine::ParticleSystem>("Rings");
    const auto glow = [&] { return gun->Find<engine::Solids>("Core")->OwnMaterial().Colour("_EmisColor"); };
    const float step = 7 / 60.0f;  // the first frame after a tenth of a second
    game.Frame();
    ring->Play();
    EXPECT_EQ(glow(), Colour::Black());
    game.Run(5 * step);
    EXPECT_EQ(rings->LivingCount(), 0);
    game.Run(step);
    EXPECT_EQ(rings->LivingCount(), 2);
    EXPECT_NEAR(glow().r, 0.025f, 0.001f);
    game.Run(19 * step);
    EXPECT_EQ(rings->LivingCount(), 40);
    EXPECT_NEAR(glow().r, 0.5f, 0.001f);
    game.Run(step);
    EXPECT_EQ(glow(), Colour::White());
    game.Run(5 * step);
    EXPECT_EQ(rings->LivingCount(), 40);
}

TEST(SoundBreaker, LightningStrikesAgainAndAgain) {
    engine::test::Game game;
    const Ref<SceneObject> gun = game.FromJson(R"({
        "EF_GunSoundBreakerLighting_01": {"efLigtingList":
            [{"mainLightingObj": "Arc", "StartPos": "From", "EndPos": "To"}]},
        "children": [{"name": "From", "at": [1, 0, 0]}, {"name": "To", "at": [3, 0, 0]},
                     {"name": "Arc", "Line": {}, "SoundBreakerEffect": {"LightingMesh": ".", "TotalDisplace": 4}}]})");
    const auto line = gun->Find<engine::Line>("Arc");
    game.Run(0.09f);
    EXPECT_TRUE(line->Points().empty());
    game.Run(0.05f);
    const auto first = line->Points();
    ASSERT_EQ(first.size(), 5u);
    EXPECT_EQ(first.front(), engine::Vec3(1, 0, 0));
    EXPECT_EQ(first.back(), engine::Vec3(3, 0, 0));
    game.Run(0.15f);
    EXPECT_FALSE(line->Points()[2] == first[2]);
}

}  // namespace
