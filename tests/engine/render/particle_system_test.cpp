/*
 * Counts living particles, and the marks of a trail, after set spans of game time. The fixture
 * writes two effects and builds an object with one system of its own that starts by itself, and
 * one on a child that does not. What is called on the upper system also reaches the child, unless
 * it is asked for itself alone.
 */
#include "engine/render/particle_system.h"

#include "engine/core/time.h"
#include "engine/data/resources.h"
#include "engine/render/trail.h"
#include "engine/test/game.h"

using engine::ParticleSystem, engine::Ref, engine::SceneObject;

namespace {

class ParticleSystemTest : public testing::Test {
protected:
    ParticleSystemTest() {
        engine::WriteFile(files.Path() + "/Effects/Puff.json", R"({"burst": 5, "life": [1, 1]})");
        engine::WriteFile(files.Path() + "/Effects/Rain.json",
                          R"({"rate": 60, "duration": 0.5, "loops": true, "life": [0.5, 0.5]})");
        engine::Resources::SetRoot(files.Path());
        object = game.FromJson(R"({"ParticleSystem": {"effect": "Effects/Puff"}, "children": [
            {"name": "Rain", "ParticleSystem": {"effect": "Effects/Rain", "playOnStart": false}}]})");
        puff = object->Get<ParticleSystem>();
        rain = object->Find<ParticleSystem>("Rain");
    }
    // The root outlives the fixture, but its folder does not.
    ~ParticleSystemTest() override { engine::Resources::SetRoot(""); }

    // Declared first and so destroyed last, after the game that reads from it.
    engine::TemporaryFolder files;
    engine::test::Game game;
    Ref<SceneObject> object;
    Ref<ParticleSystem> puff, rain;
};

TEST_F(ParticleSystemTest, PlaysOnceAndEmitsWithoutStartingAnew) {
    game.Run(0.5f);
    EXPECT_EQ(puff->LivingCount(), 5);
    // Adds three to the five without a new burst. At 1.1 s the first five, which live 1 s, are
    // gone and the three from 0.5 s are left; at 1.6 s none is.
    puff->Emit(3);
    EXPECT_EQ(puff->LivingCount(), 8);
    game.Run(0.6f);
    EXPECT_EQ(puff->LivingCount(), 3);
    EXPECT_TRUE(puff->IsAlive());
    game.Run(0.5f);
    EXPECT_FALSE(puff->IsAlive());
}

TEST_F(ParticleSystemTest, PlaysWithAllBelowOrAlone) {
    game.Frame();
    EXPECT_FALSE(rain->IsPlaying());
    puff->Play(ParticleSystem::Which::This);
    EXPECT_FALSE(rain->IsPlaying());
    puff->Play();
    game.Run(2);
    EXPECT_TRUE(rain->IsPlaying());
    // 60 a second that live half a second make 30 at a time.
    EXPECT_NEAR(rain->LivingCount(), 30, 2);
    // The burst ended after a second, so what is alive here is the rain below.
    EXPECT_TRUE(puff->IsAlive());
    EXPECT_FALSE(puff->IsAlive(ParticleSystem::Which::This));

    puff->Pause();
    game.Run(2);
    EXPECT_NEAR(rain->LivingCount(), 30, 2);
    puff->Play();
    // Ends the flow but lets the living grow old: after 0.25 s of their 0.5 s about half are left.
    puff->Stop();
    game.Run(0.25f);
    EXPECT_NEAR(rain->LivingCount(), 15, 2);
    puff->Clear();
    EXPECT_FALSE(puff->IsAlive());
}

TEST_F(ParticleSystemTest, RunsAtItsOwnSpeed) {
    rain->SetSpeed(0.5f);
    rain->SetRate(20);
    rain->Play();
    // Half speed makes this 0.5 s for the rain: 20 a second give 10, and none has died yet.
    game.Run(1);
    EXPECT_NEAR(rain->LivingCount(), 10, 1);

    engine::Time::SetScale(0);
    game.Run(1);
    EXPECT_NEAR(rain->LivingCount(), 10, 1);
    rain->SetInRealTime(true);
    rain->SetRate(0);
    // 1.1 s at half speed are 0.55 s, longer than a life of 0.5 s. They pass although the time
    // scale is 0, as the rain now runs in real time.
    game.Run(1.1f);
    EXPECT_EQ(rain->LivingCount(), 0);
}

TEST(Trail, KeepsWhereItsObjectWasForAWhile) {
    engine::test::Game game;
    const auto trail = game.Add<engine::Trail>();
    trail->SetSeconds(0.5f);
    // A second of frames; only the marks of its last half are kept.
    for (int i = 0; i < 60; ++i) {
        trail->SetPosition(trail->Position() + engine::Vec3{0.2f, 0, 0});
        game.Frame();
    }
    EXPECT_NEAR(trail->MarkCount(), 30, 1);
    game.Run(0.6f);
    EXPECT_EQ(trail->MarkCount(), 0);
}

}  // namespace
