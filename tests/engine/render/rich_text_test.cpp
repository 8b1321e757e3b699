/*
 * Splits tagged texts into runs of one style and compares these with what is expected. The first
 * test writes the runs out as one line of text, the second reads sprites from the real assets.
 */
#include "engine/render/rich_text.h"

#include "engine/data/resources.h"
#include "engine/test/game.h"

TEST(RichText, TagsStandWithinEachOther) {
    struct Case {
        const char* text;
        const char* runs;  // "text:colour size" with b and i
    };
    // An end tag also ends what was opened within it, as "</color>" does with the size. What is
    // not a known tag stays in the text, and so does an end tag without a beginning. Tags at the
    // very end leave an empty run behind.
    const Case cases[] = {
        {"plain", "plain:FFFFFF 20"},
        {"a<color=#FF0000>b<size=40>c</size></color>d", "a:FFFFFF 20|b:FF0000 20|c:FF0000 40|d:FFFFFF 20"},
        {"<b>x<i>y</i></b>", "x:FFFFFF 20b|y:FFFFFF 20bi|:FFFFFF 20"},
        {"<color=red>5 < 6 <3</color>", "5 < 6 <3:FF0000 20|:FFFFFF 20"},
        {"[00FF00]go[-] [12]", "go:00FF00 20| [12]:FFFFFF 20"},
        {"<color=#FF0000><size=40>x</color>y", "x:FF0000 40|y:FFFFFF 20"},
        {"<color=nothing>x</color></b>", "<color=nothing>x</color></b>:FFFFFF 20"},
        {"<", "<:FFFFFF 20"},
    };
    for (const Case& one : cases) {
        std::string runs;
        // The first six digits are the colour without its alpha.
        for (const engine::TextRun& run :
             engine::ParseTags(one.text, {.size = 20, .bold = false, .colour = engine::Colour::White()}))
            runs += (runs.empty() ? "" : "|") + run.text + ":" + run.style.colour.ToHex().substr(0, 6) + " " +
                    std::to_string(static_cast<int>(run.style.size)) + (run.style.bold ? "b" : "") +
                    (run.style.slanted ? "i" : "");
        EXPECT_EQ(runs, one.runs) << one.text;
    }
}

TEST(RichText, SpritesAreSignsInLooksOfTheirOwn) {
    engine::Resources::SetRoot("assets");
    engine::test::Game game;
    const auto runs =
        engine::ParseTags("<voffset=0.1><sprite=66><voffset=0><sprite=5>!<sprite=240>", {.size = 20});
    ASSERT_EQ(runs.size(), 3u);
    // The known sprites 66 and 5 become letters, while 240 stays as it was written.
    EXPECT_EQ(runs[0].text + runs[1].text + runs[2].text, "x5!<sprite=240>");
    EXPECT_EQ(runs[0].style.colour, engine::Colour::Hex(0xFFCB45));
    // The raise holds for the runs after its tag until the next one sets it back to 0.
    EXPECT_EQ(runs[0].style.raise, 0.1f);
    EXPECT_EQ(runs[1].style.raise, 0);
    EXPECT_FALSE(runs[2].style.slanted);
}
