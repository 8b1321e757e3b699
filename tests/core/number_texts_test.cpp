/*
 * Checks the many ways amounts, scores, damage and clocks are written, with the values placed
 * around the points where a unit or a rounding changes. ExpectTexts feeds a table of numbers to
 * one writer, while functions with other signatures are checked one by one. The writers
 * deliberately disagree with each other on rounding, cutting and unit limits, so a shared helper
 * can't replace them without changing texts. Tests that read tables or change the number marks
 * create a Game first.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "core/string_util.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/helpers/decimals.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"

using engine::test::Game;
using namespace Orvale;

namespace {

constexpr double kInfinite = std::numeric_limits<double>::infinity();

struct WrittenAmount {
    double value;
    std::string text;
};

// The parameter type of the function pointer selects the double or float overload of the writer
// whose address is passed.
void ExpectTexts(std::initializer_list<WrittenAmount> cases, std::string (*write)(double)) {
    for (const auto& [value, text] : cases) EXPECT_EQ(write(value), text) << std::fixed << value;
}
// The table holds doubles, so the value is narrowed here, and the writer sees the nearest float.
void ExpectTexts(std::initializer_list<WrittenAmount> cases, std::string (*write)(float)) {
    for (const auto& [value, text] : cases)
        EXPECT_EQ(write(static_cast<float>(value)), text) << std::fixed << value;
}

}  // namespace

TEST(NumberTexts, InBattleUnitsStartAtAThousand) {
    // The unit is chosen before rounding: 999,999 stays in thousands and reads "1,000.00K", and
    // 999.5 reads "1,000" without a unit. Negative amounts are only grouped, and both infinities
    // share one text.
    ExpectTexts({{0, "0"},
                 {999, "999"},
                 {999.5, "1,000"},
                 {1500, "1.50K"},
                 {2000, "2K"},
                 {999'999, "1,000.00K"},
                 {1'999'999, "2.00M"},
                 {2.5e9, "2.50B"},
                 {1e12, "1.00T"},
                 {1e15, "1AA"},
                 {1e18, "1AB"},
                 {1.5e15, "1.50AA"},
                 {-1'234'567, "-1,234,567"},
                 {kInfinite, "Infinity"},
                 {-kInfinite, "Infinity"},
                 {std::nan(""), "NaN"}},
                &DoubleExtensions::ConvertNumericInBattle);
    // The float version rounds first, so 999.5 becomes "1K" here, unlike the double version above.
    // 998.5 goes to the even 998.
    ExpectTexts({{998.5, "998"}, {999.5, "1K"}, {1500, "1.50K"}, {-kInfinite, "Infinity"}},
                &FloatExtensions::ConvertNumericInBattle);
}

TEST(NumberTexts, OutsideUnitsStartAtAMillion) {
    // Below a million the number is written out, with halves going to the even neighbour. From
    // there on the unit stays one step lower, so a million reads "1,000K". Hundredths are cut and
    // not rounded: 1,999,999 gives "1,999.99K".
    const std::initializer_list<WrittenAmount> both = {
        {2.5, "2"},
        {3.5, "4"},
        {999'999, "999,999"},
        {1'000'000, "1,000K"},
        {1'234'567, "1,234.56K"},
        {1'999'999, "1,999.99K"},
        {2'500'000.5, "2,500K"},
        {1e15, "1,000T"},
        {1e18, "1,000AA"},
        {1e21, "1,000AB"},
        {-2'000'000, "-2,000,000"},
        {kInfinite, "Infinity"},
    };
    ExpectTexts(both, &DoubleExtensions::ConvertNumericOutBattle);
    ExpectTexts(both, &FloatExtensions::ConvertNumericOutBattle);
    // This writer rounds to whole units instead of cutting. It also rounds before choosing the
    // unit, so 999,999.5 already becomes "1,000K" while 999,999.4 stays plain.
    ExpectTexts({{999'999.4, "999,999"},
                 {999'999.5, "1,000K"},
                 {1'000.5, "1,000"},
                 {1'234'567, "1,235K"},
                 {2.5e9, "2,500M"},
                 {1.5e13, "15,000B"},
                 {1e15, "1,000T"},
                 {1e18, "1,000AA"},
                 {1e21, "1,000AB"},
                 {1e24, "1,000AC"},
                 {-2.5, "-2"},
                 {-kInfinite, "Infinity"}},
                &DoubleExtensions::ConvertNumericOutBattleWithOutDot);
    EXPECT_EQ(IntExtensions::ConvertNumericOutBattleWithOutDot(1'234'567), "1,235K");
    EXPECT_EQ(LongExtensions::ConvertNumericOutBattle(9'007'199'254'740'993), "9,007.19T");
    // An int passes through a float on its way, and 16,777,217 is the first whole number a float
    // can't hold, so the last digit changes.
    EXPECT_EQ(IntExtensions::ConvertNumeric(16'777'217), "16,777,216");
}

TEST(NumberTexts, GiveNumberAndUnitApart) {
    // The number is cut, so 1,999,999 gives 1999 and "K". Infinity has no number to give, so it
    // returns 0 and puts its text in the unit.
    const std::pair<double, std::pair<int, std::string>> cases[] = {{1'999'999, {1999, "K"}},
                                                                    {999'999.4, {999'999, ""}},
                                                                    {1e18, {1000, "AA"}},
                                                                    {kInfinite, {0, "Infinity"}}};
    for (const auto& [value, apart] : cases) EXPECT_EQ(DoubleExtensions::GetNumberAndUnit(value), apart);
    // The index counts letter pairs from "AA" at 0, so 25 is "AZ", 26 would be "BA" and 27 is
    // "BB".
    EXPECT_EQ(DoubleExtensions::GetUnit(25), "AZ");
    EXPECT_EQ(FloatExtensions::GetUnit(27), "BB");
}

TEST(FloatExtensions, RoundsInSinglePrecision) {
    // Halves go to the even thousand: 2500 gives 2000 and 3500 gives 4000. The 12500 row is
    // different: exact arithmetic would give 12000, and the expected 13000 comes from float error,
    // so computing in double would change it.
    const std::pair<float, float> thousands[] = {
        {2500, 2000}, {3500, 4000}, {1500, 2000}, {500, 0}, {12500, 13000}};
    for (const auto& [value, rounded] : thousands)
        EXPECT_EQ(FloatExtensions::RoundToK(value), rounded) << value;
    const std::pair<float, float> hundreds[] = {{250, 200}, {350, 400}, {1250, 1200}, {-149, -100}};
    for (const auto& [value, rounded] : hundreds)
        EXPECT_EQ(FloatExtensions::RoundTo00(value), rounded) << value;
}

TEST(FloatExtensions, WritesHundredthsOfASecond) {
    // Rounding carries over into the seconds: 9.996 becomes "10:00" and not "09:100". The half
    // hundredth in 0.125 goes up to 13.
    ExpectTexts({{9.7, "09:70"},
                 {9.996, "10:00"},
                 {9.995, "10:00"},
                 {12.34, "12:34"},
                 {0, "00:00"},
                 {0.125, "00:13"}},
                &FloatExtensions::ConvertSecAndMiliSec);
}

TEST(StringUtil, GroupsAndShortensCounters) {
    EXPECT_EQ(StringUtil::FormatNumber(999, true), "999");
    EXPECT_EQ(StringUtil::FormatNumber(1234, true), "1k");
    // Shortening stops at thousands and cuts the rest, so even a billion keeps the "k". The
    // negative number below is grouped but not shortened.
    EXPECT_EQ(StringUtil::FormatNumber(std::int64_t{1'234'567'890}, true), "1,234,567k");
    EXPECT_EQ(StringUtil::FormatNumber(-5000, true), "-5,000");
    EXPECT_EQ(StringUtil::FormatNumber(1'234'567, false), "1,234,567");
    // A bool as second argument asks for shortening, an int gives the number of decimals, so false
    // and 0 call different overloads.
    EXPECT_EQ(StringUtil::FormatNumber(1999.9f, false), "1,999");
    EXPECT_EQ(StringUtil::FormatNumber(1.5f, 2), "1.50");
    // Decimals vanish when they would be zero, as in 1.004. But 2.999 rounds up to "3.00" and
    // keeps them, so the choice isn't made from the rounded number.
    EXPECT_EQ(StringUtil::FormatNumber(1.004f, 2), "1");
    EXPECT_EQ(StringUtil::FormatNumber(2.999f, 2), "3.00");
    EXPECT_EQ(StringUtil::FormatNumber(-1234.5f, 1), "-1,234.5");
    EXPECT_EQ(StringUtil::FormatNumber(7.9f, 0), "7");
}

TEST(StringUtil, WritesClocks) {
    const auto time = engine::TimeSpan::FromSeconds(93'784.2);  // a day, 2 hours, 3 minutes and 4.2 seconds
    EXPECT_EQ(StringUtil::FormatTimeSpan(time, true, false), "01:02:03:04");
    // Without the day field the whole day is dropped, so the hours read 02 and not 26. The last
    // flag rounds the 4.2 seconds up to 05.
    EXPECT_EQ(StringUtil::FormatTimeSpan(time, false, true), "02:03:05");
}

TEST(DUtilNumbers, WriteScoresAndDamage) {
    // The unit is chosen before rounding, so 999,999 reads "1000K" rather than "1M", and 999.5
    // reads "1000". Up to two decimals are kept, without trailing zeros.
    ExpectTexts({{1500, "1.5K"},
                 {1000, "1K"},
                 {999'999, "1000K"},
                 {1'250'000, "1.25M"},
                 {3e9, "3B"},
                 {2.5, "2"},
                 {3.5, "4"},
                 {999.5, "1000"}},
                &DUtil::GetRaidbossPointFormat);
    // Damage is written in full up to 9999, then in whole thousands, even above a million.
    ExpectTexts({{9999, "9999"}, {12.5, "12.5"}, {12'345, "12k"}, {1'234'567, "1,235k"}},
                &DUtil::GetStringDamage);
    EXPECT_EQ(DUtil::FormatNumberWithUnit(1234.5), "1,235");
    EXPECT_EQ(DUtil::GetStringFormatNum(2'000'000), "2,000K");
    EXPECT_EQ(DUtil::ConvertFloatToString(12.345f), "12.35");

    // From 100 on these rows keep the leading digit and turn the rest to zeros: 1999 gives 1000.
    // Smaller numbers, negative ones included, come back unchanged.
    const std::pair<int, int> rounded[] = {{999, 900}, {1999, 1000}, {99, 99}, {100, 100}, {-250, -250}};
    for (const auto& [value, result] : rounded) EXPECT_EQ(DUtil::RoundNumber(value), result);
}

TEST(DUtilNumbers, WriteScoresWithTheUnitsOfTheTable) {
    Game game;
    // The sign is dropped, and one decimal follows a comma. 999.96 rounds to "1000,0" but doesn't
    // move up to the next unit, and 2.25 goes to the even 2,2.
    ExpectTexts({{0, "0"},
                 {5, "5,0"},
                 {1500, "1,5K"},
                 {-1500, "1,5K"},
                 {999.96, "1000,0"},
                 {2.25e6, "2,2M"},
                 {-kInfinite, "Infinity"}},
                &DUtil::FormatScoreWithUnit);
}

TEST(FloatExtensions, ScalesCashByTheMissionsWon) {
    Game game;
    const auto system = game.Add<DSystem>();
    auto& steps = ConfigManager::instance()->ConfigShopBankCashProgression;
    steps.NewTable().LoadFromString("MaxMissionID\tMultiplier\n0\t1\n50\t2.5\n100\t4\n");
    // Mission 75 falls into the row that starts at 50: 3000 * 2.5 = 7500, which is then rounded to
    // whole thousands, giving 8000. Mission 49 still uses the first row, and 100 already uses the
    // last.
    for (const auto& [mission, amount] : {std::pair(-1, 3000), {49, 3000}, {75, 8000}, {100, 12000}}) {
        system->userData->battleCompleted.ListVal = {1, mission};
        EXPECT_EQ(IntExtensions::ScaleByProgress(3000), amount) << mission;
    }
}

TEST(NumberTexts, DecimalsFollowTheLanguage) {
    // At most three decimals are written, without trailing zeros, so the small error in 0.15f *
    // 100 doesn't show.
    ExpectTexts({{15, "15"}, {0.15f * 100, "15"}, {12.3456, "12.346"}, {1234.5, "1,234.5"}},
                &DUtil::DecimalText);
    const Game game;
    // The first mark groups the thousands and the second starts the decimals. They change only
    // after the checks above, which expect the default marks.
    engine::SetNumberMarks({'.', ','});
    EXPECT_EQ(DUtil::PercentText(30), "30%");
    EXPECT_EQ(DUtil::PercentText(1234.5), "1.234,5%");
}
