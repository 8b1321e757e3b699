#include "engine/ui/rich_text.h"

#include <gtest/gtest.h>

TEST(RichText, TagsStandWithinEachOther) {
    struct Case {
        const char* text;
        const char* runs;  // "text:colour size" with b and i
    };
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
        for (const engine::TextRun& run :
             engine::ParseTags(one.text, {.size = 20, .bold = false, .colour = engine::Colour::White()}))
            runs += (runs.empty() ? "" : "|") + run.text + ":" + run.style.colour.ToHex().substr(0, 6) + " " +
                    std::to_string(static_cast<int>(run.style.size)) + (run.style.bold ? "b" : "") +
                    (run.style.slanted ? "i" : "");
        EXPECT_EQ(runs, one.runs) << one.text;
    }
}
