/*
 * Plays effects made from templates and from JSON and judges them in two ways: by how many copies
 * the pool named "Effects" still has out, and by the colour of a drawn picture at chosen points.
 * The pool tests step a plain game through time. The drawn ones share a fixture that writes its
 * own models, looks, clips and effects into a folder and makes it the root of the resources. Its
 * Middle() draws a new picture at each call, so a change shows at the next check.
 */
#include "engine/render/effect.h"

#include "drawn_game.h"
#include "engine/render/figure.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/scene/spawn_pool.h"

using engine::Colour, engine::Effect, engine::Figure, engine::Solids, engine::SpawnPool;

TEST(Effects, AllOfTheKitGoBackToTheirPoolAndCanBeUsedAgain) {
    engine::test::Game game;
    for (const char* name : {"GroundMark", "Blast"})
        game.ExpectError(std::string(name) + ": DetectProfile: there is no type");  // it is the game's
    for (const char* name : {"Ring", "GroundMark", "Blast", "Explosion", "Bolt", "Beam", "Cloud", "Fire",
                             "Shards", "Pillar", "Blood"}) {
        // The first use starts at once and is looked at after 0.25 s, the second waits 5 s and is
        // looked at after 5.25 s. Both must be back 4.2 s later. The last check is an ASSERT
        // because a copy left over would spoil the counts of the names that follow.
        for (int use = 0; use < 2; ++use) {
            Effect::Play(std::string("Prefab/Effect/") + name, {})->SetDelay(use * 5.0f);
            game.Run(use * 5.0f + 0.25f);
            EXPECT_EQ(SpawnPool::Named("Effects").Spawned().size(), 1u) << name;
            game.Run(4.2f);
            ASSERT_EQ(SpawnPool::Named("Effects").Spawned().size(), 0u) << name;
        }
    }
}

TEST(Effects, ALooksEffectEndsWithTheFigure) {
    engine::test::Game game;
    const auto figure = game.Spawn<Figure>("Prefab/Street/Worker");
    figure->Begin("Burning");
    // Beginning a look that is already on must not start a second effect, hence the count of 1
    // below.
    figure->Begin("Burning");
    game.Run(3);
    EXPECT_EQ(SpawnPool::Named("Effects").Spawned().size(), 1u);
    figure->Object().SetActive(false);
    game.Run(1);
    EXPECT_EQ(SpawnPool::Named("Effects").Spawned().size(), 0u);
    EXPECT_FALSE(figure->Shows("Burning"));
}

namespace {

class DrawnLooks : public engine::test::DrawnGame {
protected:
    DrawnLooks() {
        Write("Models/Coat", R"({"colours": {"top": "#FF0000"}, "parts": [{"box": 1, "colour": "top"}]})");
        Write("Models/White", R"({"parts": [{"box": 1}]})");
        Write("Looks/Green", R"({"dark": "#00FF00", "bright": "#00FF00", "fadeIn": 0, "fadeOut": 0})");
        // Order 1 puts this look above Green, whichever of the two began first. Without fades,
        // both are fully there in the first picture.
        Write("Looks/White", R"({"fadeIn": 0, "fadeOut": 0, "order": 1})");
        Write("Clips/Blink", R"({"length": 1, "at": [0, 0.5, 0.8], "colour": {"Box": ["#FF0000", null, null]},
            "on": {"Box": [true, false, true]}})");
        Write("Effects/Burst",
              R"({"burst": 1, "speed": [0, 0], "size": [1, 1], "life": [9, 9], "look": "Puff",
            "colour": "#FF0000", "addsLight": false, "fullFrom": 6})");
        engine::Resources::SetRoot(files.Path());
    }
    void Write(const std::string& name, const char* json) {
        engine::WriteFile(files.Path() + "/" + name + ".json", json);
    }
    // The main colours in the middle of the picture: "rg" is yellow.
    std::string Middle() {
        Shoot();
        const Colour seen = At(0.5f, 0.5f);
        // A channel counts from just above 0.3, so two colours that are mixed half and half can
        // both be named. With nothing in the middle the background reads "b".
        return std::string(seen.r > 0.3f ? "r" : "") + (seen.g > 0.3f ? "g" : "") +
               (seen.b > 0.3f ? "b" : "");
    }
};

}  // namespace

TEST_F(DrawnLooks, LooksStackAndOneEndingLeavesTheOther) {
    const auto figure =
        game.FromJson(R"({"at": [0, 0, 4], "Figure": {}, "Solids": {"model": "Models/Box"}})")->Get<Figure>();
    figure->Begin("White");
    figure->Begin("Green");
    EXPECT_EQ(Middle(), "rgb");
    figure->End("White");
    EXPECT_EQ(Middle(), "g");
    figure->End("Green");
    EXPECT_EQ(Middle(), "r");
}

TEST_F(DrawnLooks, AMaterialReplacesNamedColoursAndMakesSolidsSeeThrough) {
    const auto solids =
        game.FromJson(R"({"at": [0, 0, 4], "Solids": {"model": "Models/Coat"}})")->Get<Solids>();
    EXPECT_EQ(Middle(), "r");
    solids->OwnMaterial().Set("top", Colour::Hex(0x00FF00));
    EXPECT_EQ(Middle(), "g");
    // Half of the green stays and half of the background comes through, hence "gb".
    solids->OwnMaterial().Set("_Color", Colour::White().WithAlpha(0.5f));
    EXPECT_EQ(Middle(), "gb");
}

TEST_F(DrawnLooks, TheForegroundLiesOverWhatIsNearer) {
    // By distance alone the white box at 2 would hide the red one at 5 and the middle would read
    // "rgb".
    game.FromJson(R"({"at": [0, 0, 2], "Solids": {"model": "Models/White"}})");
    game.FromJson(R"({"at": [0, 0, 5], "Foreground": {}, "Solids": {"model": "Models/Box"}})");
    EXPECT_EQ(Middle(), "r");
}

TEST_F(DrawnLooks, ABurstAtArmsLengthIsSeenAsSmallAsFromAfar) {
    const auto burst = game.FromJson(R"({"ParticleSystem": {"effect": "Effects/Burst"}})");
    // Unchanged, the particle would look six times as large at 1 m as at 6 m. With "fullFrom" 6 it
    // is made smaller when nearer, so its edge lies between 0.53 and 0.55 in all three rounds.
    for (const float metres : {1.0f, 3.0f, 6.0f}) {
        burst->SetPosition({0, 0, metres});
        // A particle lives 9 s, so the one from the last round has to be taken away first.
        burst->Get<engine::ParticleSystem>()->Clear();
        burst->Get<engine::ParticleSystem>()->Play();
        Shoot();
        EXPECT_TRUE(IsRed(0.5f) && IsRed(0.53f) && !IsRed(0.55f)) << metres;
    }
}

TEST_F(DrawnLooks, AnEffectWaitsAndItsClipColoursAndSwitches) {
    game.FromJson(
        R"({"at": [0, 0, 4], "Effect": {"delay": 1}, "ClipPlayer": {"clips": ["Clips/Blink"], "start": "Blink"},
        "children": [{"name": "Box", "Solids": {"model": "Models/White"}}]})");
    // The times add up to 0.9, 1.2, 1.6, 1.8 and 2.1 s, which is clip time less the delay of 1:
    // still waiting, 0.2 (on), 0.6 (off), 0.8 (on again, still red as null changes nothing) and
    // past the end.
    const std::pair<float, const char*> steps[] = {
        {0.9f, "b"}, {0.3f, "r"}, {0.4f, "b"}, {0.2f, "r"}, {0.3f, "b"}};
    for (const auto& [seconds, seen] : steps) {
        game.Run(seconds);
        EXPECT_EQ(Middle(), seen) << engine::Time::Now();
    }
}
