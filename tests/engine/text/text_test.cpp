#include "engine/text/text.h"

#include <gtest/gtest.h>

using engine::EmptyParts;
using Parts = std::vector<std::string>;

TEST(Text, SplitsKeepingOrDroppingEmptyParts) {
    EXPECT_EQ(engine::Split("a;;b;", ";"), (Parts{"a", "", "b", ""}));
    EXPECT_EQ(engine::Split("a;;b;", ";", EmptyParts::Drop), (Parts{"a", "b"}));
    EXPECT_EQ(engine::Split("", ";"), Parts{""});
    EXPECT_EQ(engine::Split("a\r\nb", "\r\n"), (Parts{"a", "b"}));
    EXPECT_EQ(engine::Join(Parts{"a", "", "b"}, ", "), "a, , b");
    EXPECT_EQ(engine::Replace("aaa", "a", "ba"), "bababa");
}

TEST(Text, TrimsAndComparesIgnoringCase) {
    EXPECT_EQ(engine::Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(engine::Trim(" \n"), "");
    EXPECT_TRUE(engine::EqualsIgnoringCase("RaidBoss", "raidboss"));
    EXPECT_FALSE(engine::EqualsIgnoringCase("a@", "a`"));
    EXPECT_TRUE(engine::StartsWithIgnoringCase("Config/A", "config/"));
    EXPECT_FALSE(engine::StartsWithIgnoringCase("Con", "config/"));
}

TEST(Text, ChangesTheCaseOfForeignLetters) {
    EXPECT_EQ(engine::ToUpper("zombie 7 é ñ ơ ế ś я ё ώ ß 僵尸"), "ZOMBIE 7 É Ñ Ơ Ế Ś Я Ё Ώ SS 僵尸");
    EXPECT_EQ(engine::ToLower("ZOMBIE 7 É Ñ Ơ Ế Ś Я Ё Ώ × 僵尸"), "zombie 7 é ñ ơ ế ś я ё ώ × 僵尸");
}

TEST(Text, ReadsAndWritesUtf8) {
    const std::string text = "aé僵🧟";
    EXPECT_EQ(engine::ToCodePoints(text), U"aé僵🧟");
    EXPECT_EQ(engine::ToUtf8(U"aé僵🧟"), text);
    // A lone continuation, a cut sequence, a slash in two bytes and half a surrogate pair.
    EXPECT_EQ(engine::ToCodePoints("\x80z\xE5\x83"), U"\uFFFDz\uFFFD\uFFFD");
    EXPECT_EQ(engine::ToCodePoints("\xC0\xAF"), U"\uFFFD\uFFFD");
    EXPECT_EQ(engine::ToCodePoints("\xED\xA0\x80"), U"\uFFFD\uFFFD\uFFFD");
}
