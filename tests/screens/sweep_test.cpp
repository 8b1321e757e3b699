/*
 * Puts the drawn screens to two tests: shown with their samples in each shipped language and
 * shape, to collect the flaws the engine finds, and read as plain JSON, to catch colours and text
 * sizes written out by hand. The path of a screen is the parameter of both, so one name serves to
 * open it and to read its file. A separate test holds the theme's colour names against the
 * palette's constants.
 */
#include <gmock/gmock.h>

#include "debug/look/screen_samples.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "engine/ui/screen_flaws.h"
#include "engine/ui/theme.h"
#include "tests/support/todays_part.h"

using namespace Orvale::Look;
using engine::Value;

namespace {

class ScreenSweep : public testing::TestWithParam<std::string> {};

// Walks the JSON with the key that each value stands under. A list hands its own key on to its
// elements, so {"colour": ["Gold", "#fff"]} yields just "#fff".
void FindRawLooks(const Value& data, const std::string& key, std::vector<std::string>& found) {
    const bool isColour = key == "colour" || key == "foot" || key == "rimColour" || key == "track";
    if (isColour && data.IsText() && data.AsText().starts_with('#')) found.push_back(data.AsText());
    const bool isText = key == "Label" || key == "DLabel" || key == "Button" || key == "Toggle";
    if (isText && data.Find("size")) found.push_back(key + " of size " + data.Find("size")->ToJson());
    if (data.IsList())
        for (const Value& element : data.AsList()) FindRawLooks(element, key, found);
    // Objects under these three keys are not entered, so raw colours may stand in them.
    if (data.IsObject() && key != "air" && key != "Light" && key != "Environment")
        for (const auto& [name, member] : data.AsObject()) FindRawLooks(member, name, found);
}

}  // namespace

TEST_P(ScreenSweep, HasNoFlawInAnyLanguageOrShape) {
    engine::test::Game game;
    for (const std::string& language : ShippedLanguages()) {
        LoadTextsOf(language);
        for (const Value& sample : SamplesOf(GetParam())) {
            const auto screen = ShowSample(GetParam(), sample);
            game.Run(1.5f);
            for (const ScreenShape& shape : kScreenShapes) {
                TakeShape(shape);
                // The screen needs a frame in the new shape before its layout can be judged.
                game.Frame();
                for (const std::string& flaw : engine::FindScreenFlaws(*screen))
                    ADD_FAILURE() << language << ", " << shape.name << ": " << flaw;
            }
            screen->DestroyNow();
        }
    }
}

TEST_P(ScreenSweep, HoldsNoRawColourOrTextSize) {
    std::vector<std::string> found;
    FindRawLooks(Value::ParseJson(*engine::Resources::Text(GetParam())), "", found);
    EXPECT_THAT(found, testing::IsEmpty());
}

// GoogleTest allows only letters, digits and underscores in these names, so the slashes of a path
// have to go.
INSTANTIATE_TEST_SUITE_P(All, ScreenSweep, testing::ValuesIn(Orvale::test::TodaysPart(DrawnScreens())),
                         [](const auto& screen) { return engine::Replace(screen.param, "/", "_"); });

TEST(Theme, HasThePalettesColours) {
    using namespace engine::Palette;
    const std::pair<const char*, engine::Colour> colours[] = {
        {"Ink", Ink},     {"PanelTop", PanelTop},   {"PanelBottom", PanelBottom},
        {"Rim", Rim},     {"Text", Text},           {"QuietText", QuietText},
        {"Plain", Plain}, {"Gold", Gold},           {"Ember", Ember},
        {"Coral", Coral}, {"Mint", Mint},           {"Blue", Blue},
        {"Easy", Easy},   {"Medium", Medium},       {"Hard", Hard},
        {"Boss", Boss},   {"Common", Common},       {"Uncommon", Uncommon},
        {"Rare", Rare},   {"Legendary", Legendary}, {"Mythical", Mythical}};
    for (const auto& [name, colour] : colours) EXPECT_EQ(engine::Theme::ColourOf(name), colour) << name;
}
