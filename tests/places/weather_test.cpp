/*
 * Checks how weather texts are read and what they do to a place. The first test parses texts
 * without a battle; the others write a text into a mission's row, begin the battle and look at the
 * air, the camera and the weather item. As the row is read for a battle's start, the text has to
 * be set before Begin.
 */
#include "battle/weather/base_weather_item.h"
#include "battle/weather/weather_manager.h"
#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "tests/places/place_battle.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

constexpr char kRain[] = "F(120_100_50; -25; 50; 0_0_100; -35; 70; 2; 1) | p(Rain Bright; 0; 214; 0; 1)";

// Returns a reference into the scene, so a caller who needs the values after a change has to copy
// them.
const engine::Air& Air() { return engine::FindFirst<engine::Environment>()->air; }

TEST(Weather, TextsAreReadStrictly) {
    engine::test::Game game;
    const WeatherData rain = WeatherManager::Parse(kRain);
    // The colour 120_100_50 is hue, saturation and value: hue 120 is green, and a value of 50
    // percent gives 0.5.
    EXPECT_EQ(rain.fogData->FogColor, (engine::Colour{0, 0.5f, 0, 1}));
    EXPECT_EQ(rain.fogData->FogActiveCutScene, 1);
    EXPECT_EQ(rain.prefabData->Name, "rain");
    EXPECT_EQ(rain.prefabData->RotationY, 214);
    // An unknown part is skipped, and of two fogs the later one counts.
    EXPECT_EQ(WeatherManager::Parse("f(0_0_0; 1) | x | f(0_0_0; 2)").fogData->FogStart, 2);
    // Each text breaks one rule, such as an empty part between bars, too few numbers, or a word in
    // place of a number.
    for (const char* text :
         {"|", "f(1_2)", "f(0_0_0; near)", "p(Rain; 0; 0; 0)", "f(0_0_0)||p(Rain; 0; 0; 0; 0)"})
        EXPECT_THROW(WeatherManager::Parse(text), engine::Error) << text;
    EXPECT_EQ(WeatherManager::configStrings().size(), 82u);
    for (const std::string& preset : WeatherManager::configStrings())
        EXPECT_NO_THROW(WeatherManager::Parse(preset)) << preset;
}

TEST(Weather, ChangesAndLeavesAReusedPlaceAsItWas) {
    GunBattle game;
    PlaceBattle::Row(3).strSetWeather = "0";
    game.Begin(3);
    // A copy, since the next battles change the air that Air() refers to.
    const engine::Air own = Air();
    GiveUp(game);

    PlaceBattle::Row(3).strSetWeather = kRain;
    game.Begin(3);
    game.Run(2);
    EXPECT_TRUE(Air().hasFog);
    EXPECT_EQ(Air().fogEnd, 70);
    EXPECT_GT(Air().cover.a, 0);  // the wet ground
    EXPECT_LT(
        Distance(engine::FindFirst<BaseWeatherItem>()->Position().Flat(), game.Player().Position().Flat()),
        0.01f);
    GiveUp(game);

    // A malformed text must leave the place with its own air, with nothing kept from the rain of
    // the battle before.
    PlaceBattle::Row(3).strSetWeather = "f(green)";
    game.ExpectError("is not a colour");  // the load's picture of the place
    game.ExpectError("malformed");
    game.Begin(3);
    EXPECT_EQ(Air().hasFog, own.hasFog);
    EXPECT_EQ(Air().fogEnd, own.fogEnd);
    EXPECT_EQ(Air().cover.a, 0);
    EXPECT_FALSE(engine::FindFirst<BaseWeatherItem>());
}

TEST(Weather, DrawsTheHarboursSkyNearerAndEndsWithAFullReset) {
    PlaceBattle game(kHarbour);
    game.Row().strSetWeather = kRain;
    game.Begin();
    EXPECT_EQ(engine::FindObject("Sky_Harbour")->LocalScale(), (engine::Vec3{1.8f, 1.8f, 1}));
    EXPECT_EQ(game.Player().mainCamera->Far(), 100);
    EXPECT_TRUE(WeatherManager::instance()->ActiveEnvironmentFx());

    game.Play("call WeatherManager.ResetWeather false\nwait 1 frames");
    EXPECT_FALSE(Air().hasFog || engine::FindFirst<BaseWeatherItem>());
    EXPECT_EQ(game.Player().mainCamera->Far(), 1100);
    // The point lies 2 along z from the pivot. A quarter turn swings that to 2 along x, and 1 + 2
    // gives 3.
    EXPECT_LT(Distance(BaseWeatherItem::RotatePointAroundPivot({1, 0, 2}, {1, 0, 0}, {0, 90, 0}),
                       engine::Vec3{3, 0, 0}),
              0.001f);
}

TEST(Weather, AnEmptyTextTakesTheFogAwayAndKeysOnlyWritePresets) {
    PlaceBattle game(kCity);
    game.Row().strSetWeather = "";
    game.Begin();
    std::string written;
    // The listener holds a reference to `written`, so it is removed before that string goes out of
    // scope.
    const int listener =
        engine::log::AddListener([&](engine::log::Level, std::string_view line) { written += line; });
    game.Play("key 7\nwait 2 frames\nkey =\nwait 2 frames\nkey =\nwait 2 frames");
    engine::log::RemoveListener(listener);
    for (const char* line :
         {"81: f(180_50_15;", "p(Sand Bright;",
          "1: f(10_50_75; -25; 50; 10_50_75; -35; 70; 15; -1) | p(Ash Bright; 0; 214; 0; 1)"})
        EXPECT_NE(written.find(line), std::string::npos) << line;
    // The keys have only written their presets to the log; the fog that the empty text took away
    // must not return.
    EXPECT_FALSE(Air().hasFog);
    EXPECT_EQ(game.Player().mainCamera->Far(), 1100);
    EXPECT_EQ(game.Player().mainCamera->Background(), Air().fog.colour);
}

}  // namespace
