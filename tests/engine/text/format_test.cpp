#include "engine/text/format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using engine::Format, engine::ParseBool, engine::ParseInt, engine::ParseReal, engine::ToText;

DESCRIBED_ENUM(Weather, int, Dry = 0, Wet = 4)

TEST(Format, PutsArgumentsIntoTheirPlaces) {
    const std::string name = "Rex";
    EXPECT_EQ(Format("{1} x{0:D2} {2} {3}", 7, name, true, 'c'), "Rex x07 True c");
    EXPECT_EQ(Format("{{{0}}} {{0}}", 1), "{1} {0}");
    EXPECT_EQ(Format("{0:00}:{1:00}", 5, 125), "05:125");
    EXPECT_EQ(Format("{0} {1}", Weather::Wet, Weather(3)), "Wet 3");
}

TEST(Format, LeavesWhatItCannotFillAsItIs) {
    for (const char* text :
         {"{1}", "{", "}", "{name}", "{0", "{-1}", "%s %n", "{99999999999999999999}", "{0x}"})
        EXPECT_EQ(Format(text, 5), text);
}

TEST(ToText, WritesTheShortestFormThatReadsBack) {
    const std::pair<std::string, const char*> cases[] = {
        {ToText(0.1f), "0.1"},
        {ToText(16777216.0f), "16777216"},
        {ToText(1e7f), "1E+07"},
        {ToText(0.1), "0.1"},
        {ToText(1.0 / 3), "0.3333333333333333"},
        {ToText(-60.0), "-60"},
        {ToText(1e20), "1E+20"},
        {ToText(-1.25e-7), "-1.25E-07"},
        {ToText(0.0001), "0.0001"},
        {ToText(123456789012345.0), "123456789012345"},
        {ToText(-0.0), "0"},
        {ToText(-std::numeric_limits<float>::infinity()), "-Infinity"},
        {ToText(std::nan("")), "NaN"},
        {ToText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808"},
        {ToText(std::numeric_limits<std::uint64_t>::max()), "18446744073709551615"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(ToText, FollowsPatterns) {
    const std::tuple<double, const char*, const char*> cases[] = {
        {1234567.5, "N0", "1,234,568"},
        {1234.5, "n", "1,234.50"},
        {999.5, "N0", "1,000"},
        {0.125, "F2", "0.13"},
        {2.675, "F2", "2.68"},
        {-0.04, "F1", "0.0"},
        {12.34, "0.##", "12.34"},
        {12.5, "0.##", "12.5"},
        {12, "0.##", "12"},
        {0.996, "#.##", "1"},
        {1.005, "#.##", "1.01"},
        {12345, "#,##0", "12,345"},
        {0, "#,##0", "0"},
        {12.4, "0,0", "12"},
        {1234567, "#,0", "1,234,567"},
        {5, "+0 hp", "+5 hp"},
        {0.1234, "P1", "12.3%"},
        {-5, "D3", "-005"},
        {1e21, "N0", "1,000,000,000,000,000,000,000"},
        {9.96, "0.0", "10.0"},
        {0.004, "0.##", "0"},
        {0.05, "0.0", "0.1"},
        {0.0449, "0.0", "0.0"},
    };
    for (const auto& [value, pattern, expected] : cases)
        EXPECT_EQ(ToText(value, pattern), expected) << pattern;
    EXPECT_EQ(ToText(0.15f, "F1"), "0.2");
    EXPECT_EQ(ToText(255, "X"), "FF");
    EXPECT_EQ(ToText(10, "x4"), "000a");
    EXPECT_EQ(ToText(-1, "X"), "FFFFFFFF");
}

TEST(Parse, ReadsAWholeNumberOrNothing) {
    EXPECT_EQ(ParseInt(" -12\t"), -12);
    EXPECT_EQ(ParseInt("+7"), 7);
    EXPECT_EQ(ParseInt<unsigned char>("255"), 255);
    for (const char* text : {"", " ", "12a", "1 2", "1.0", "0x10", "2147483648", "+-1", "--1", "1,000"})
        EXPECT_FALSE(ParseInt(text)) << text;
    EXPECT_FALSE(ParseInt<unsigned char>("256"));
    EXPECT_FALSE(ParseInt<unsigned>("-1"));

    EXPECT_EQ(ParseReal(" 0.1 "), 0.1f);
    EXPECT_EQ(ParseReal<double>("-1E+20"), -1e20);
    EXPECT_EQ(ParseReal("+.5"), 0.5f);
    EXPECT_EQ(ParseReal("1e-60"), 0.0f);
    EXPECT_EQ(ParseReal("-Infinity"), -std::numeric_limits<float>::infinity());
    EXPECT_TRUE(std::isnan(*ParseReal("NaN")));
    for (const char* text : {"", "1,5", "inf", "0x1p3", "1e39", "1.5f", "-", "+-1", ".", "1 2"})
        EXPECT_FALSE(ParseReal(text)) << text;

    EXPECT_EQ(ParseBool(" True "), true);
    EXPECT_EQ(ParseBool("FALSE"), false);
    EXPECT_FALSE(ParseBool("1"));
}
