#include <gtest/gtest.h>

#include "effects/destroy_this_timed.h"
#include "effects/effect_pool_manager.h"
#include "effects/venom_poison_controller.h"
#include "engine/data/resources.h"
#include "engine/render/camera.h"
#include "engine/render/render_texture.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "unused/effects/adding_or_removing_textures.h"
#include "unused/effects/small_effects.h"

namespace {

using namespace Orvale;
using engine::test::Game;

TEST(TimedEffects, GoBackByThemselvesOrWithTheirTarget) {
    Game game;
    engine::Resources::Mount("Prefab/Flash.json",
                             R"({"DestroyThisTimed": {"destroyTime": 0.5, "randomDestoryTimeBy": 0.2}})");
    EffectPoolManager& effects = *EffectPoolManager::instance();
    const auto flash = effects.SpawnEff("Prefab/Flash");
    game.Run(0.45f);
    EXPECT_TRUE(flash->IsActive());
    game.Run(0.3f);
    EXPECT_FALSE(flash->IsActive());

    EXPECT_EQ(effects.SpawnEff("Prefab/Flash"), flash);
    const auto target = engine::SceneObject::Create("Target");
    flash->Get<DestroyThisTimed>()->SetTarget(target);
    game.Run(0.1f);
    EXPECT_TRUE(flash->IsActive());
    target->SetActive(false);
    game.Frame();
    EXPECT_FALSE(flash->IsActive());

    effects.SpawnEff("Prefab/Flash");
    flash->Get<DestroyThisTimed>()->ChangeDestroyTime(2);
    game.Run(1.5f);
    EXPECT_TRUE(flash->IsActive());
    game.Run(0.6f);
    EXPECT_FALSE(flash->IsActive());
}

TEST(TimedEffects, SmallOnesKeepTheirTime) {
    Game game;
    const auto lamp = game.FromJson(R"({"InactiveObjTimed": {"InactiveObjTime": 0.3}})");
    const auto sign = game.FromJson(R"({"DestroyIgnoreTimeScale": {}})");
    engine::Resources::Mount("Prefab/Spark.json", "{}");
    const auto plug = game.FromJson(R"({"PlayEF": {"Effect": "Prefab/Spark", "DelayPlay": 0.2}})");
    sign->Get<DestroyIgnoreTimeScale>()->SetupTime(0.5f);
    game.Run(0.25f);
    EXPECT_TRUE(lamp->IsActive());
    EXPECT_EQ(plug->ChildCount(), 1);
    game.Run(0.1f);
    EXPECT_FALSE(lamp->IsActive());
    lamp->SetActive(true);
    game.Run(0.2f);
    EXPECT_TRUE(lamp->IsActive());
    EXPECT_FALSE(sign);
}

TEST(TimedEffects, MasksAreMadeOfOthers) {
    Game game;
    const auto left = engine::RenderTexture::Make(2, 1, {0xFFFFFFFF, 0}),
               right = engine::RenderTexture::Make(2, 1, {0, 0xFF0000FF});
    const auto pixels = [](const AddingOrRemovingTextures::Texture& mask) {
        return engine::RenderTexture::PixelsOf(*mask, 2, 1);
    };
    const AddingOrRemovingTextures::Texture both[] = {left, right};
    AddingOrRemovingTextures::Texture mask;
    AddingOrRemovingTextures::AddTexturesGPU(both, mask);
    EXPECT_EQ(pixels(mask), (std::vector<std::uint32_t>{0xFFFFFFFF, 0xFF0000FF}));
    EXPECT_EQ(pixels(AddingOrRemovingTextures::EraseTextureGPU(mask, left)),
              (std::vector<std::uint32_t>{0, 0xFF0000FF}));
}

TEST(TimedEffects, VenomBlursTheViewMoreWithEachHit) {
    Game game;
    game.Add<DSystem>();
    const auto eye = engine::Camera::Main() ? engine::Camera::Main() : game.Add<engine::Camera>();
    VenomPoisonController& venom = *VenomPoisonController::instance();
    float most = 0;
    for (int hits = 1; hits <= 6; ++hits) {
        venom.Setup();
        game.Run(0.2f);
        EXPECT_GE(venom.BlurAmount(), most) << hits;
        most = std::max(most, venom.BlurAmount());
    }
    EXPECT_GT(most, 0.25f);
    EXPECT_LE(most, 0.78f);
    EXPECT_GT(eye->RadialBlur().x, 0);
    game.Run(2);
    EXPECT_EQ(eye->RadialBlur().x, 0);
}

}  // namespace
