#include <algorithm>
#include "engine/data/resources.h"
#include "engine/render/model.h"
#include "engine/render/particle_system.h"
#include "engine/test/game.h"

using engine::Ref, engine::Resources, engine::SceneObject;

namespace {

TEST(Street, EveryPieceAndEveryEffectCanBeUsed) {
    engine::test::Game game;
    for (const char* folder : {"Prefab/Street", "Prefab/Effect"})
        for (const std::string& path : Resources::TextsIn(folder)) game.Spawn(path);
    for (const char* folder : {"Models/Street", "Models/Figure"})
        for (const std::string& path : Resources::TextsIn(folder)) {
            const auto model = engine::Model::Named(path);
            ASSERT_TRUE(model) << path;
            EXPECT_FALSE(model->At(engine::Model::Detail::Far).triangles.empty()) << path;
        }
    game.Run(0.5f);
}

// What is spawned for a moment must not go on for ever.
TEST(Street, EffectsEnd) {
    engine::test::Game game;
    for (const char* name : {"Sparks", "Blood", "MuzzleFlash", "Dust", "Explosion"}) {
        const Ref<SceneObject> effect = game.Spawn(std::string("Prefab/Effect/") + name);
        const auto isAlive = [&] {
            return effect && std::ranges::any_of(effect->GetAllBelow<engine::ParticleSystem>(),
                                                 [](const auto& particles) { return particles->IsAlive(); });
        };
        game.Frame();
        EXPECT_TRUE(isAlive()) << name;
        game.Run(12);
        EXPECT_FALSE(isAlive()) << name;
    }
}

}  // namespace
