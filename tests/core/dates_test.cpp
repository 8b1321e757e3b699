/*
 * Checks how durations and dates are written, counted from a milestone and read back from stored
 * settings. Tests that depend on the present fix WallClock to a chosen moment first, and those
 * that depend on the zone hold a TimeZoneForTest as well, so results don't vary with the machine.
 * Most tests walk a table of cases in which one input is compared with several outputs.
 */
#include "core/util/dates.h"

#include "core/date_time_extensions.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/test/game.h"
#include "game/helpers/durations.h"

using engine::DateTime, engine::TimeSpan, engine::WallClock;
using engine::test::Game;
using namespace Orvale;

namespace {

// Sets the local zone for one scope. Tests declare it after Game, so its destructor runs while the
// Game still exists.
struct TimeZoneForTest {
    explicit TimeZoneForTest(const char* name) { engine::LocalTimeZone::Set(name); }
    ~TimeZoneForTest() { engine::LocalTimeZone::Set(""); }
};

// The Local kind matters: it lets the zone take part when the clock's time is turned into Unix
// time.
DateTime LocalTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return DateTime(year, month, day, hour, minute, second, engine::TimeKind::Local);
}

}  // namespace

TEST(DUtilDurations, HaveManyForms) {
    struct Case {
        std::int64_t seconds;
        std::string full, hours, days, clock;
    };
    // For example, 90,061 seconds are 86,400 + 3,600 + 60 + 1. The day forms show one day and
    // 01:01:01, while the hours form keeps counting to 25. Zero and negative times share the same
    // zero texts, and the clock form gives an empty text for them.
    const Case cases[] = {
        {1, "00 : 00 : 01", "00 : 01", "00 : 00 : 00 : 01", "00:01s"},
        {59, "00 : 00 : 59", "00 : 59", "00 : 00 : 00 : 59", "00:59s"},
        {60, "00 : 01 : 00", "01 : 00", "00 : 00 : 01 : 00", "01m:00s"},
        {125, "00 : 02 : 05", "02 : 05", "00 : 00 : 02 : 05", "02m:05s"},
        {3725, "01 : 02 : 05", "01 : 02 : 05", "00 : 01 : 02 : 05", "01h:02m:05s"},
        {86'400, "1d 00:00:00", "24 : 00 : 00", "01 : 00 : 00 : 00", "1d 00h:00m"},
        {90'061, "1d 01:01:01", "25 : 01 : 01", "01 : 01 : 01 : 01", "1d 01h:01m"},
        {97'200, "1d 03:00:00", "27 : 00 : 00", "01 : 03 : 00 : 00", "1d 03h:00m"},
        {12 * 86'400, "12d 00:00:00", "288 : 00 : 00", "12 : 00 : 00 : 00", "12d 00h:00m"},
        {0, "00 : 00 : 00", "00 : 00 : 00", "00 : 00 : 00 : 00", ""},
        {-5, "00 : 00 : 00", "00 : 00 : 00", "00 : 00 : 00 : 00", ""},
    };
    for (const Case& time : cases) {
        const std::int64_t ticks = time.seconds * TimeSpan::kSecond;
        // The argument's type picks the overload: 64-bit values are ticks and an int is seconds,
        // so passing the wrong type changes the unit without an error.
        const auto seconds = static_cast<int>(time.seconds);
        EXPECT_EQ(DUtil::TimeToStringFull(ticks), time.full);
        EXPECT_EQ(DUtil::TimeToStringFull(seconds), time.full);
        EXPECT_EQ(DUtil::TimeToString(ticks), time.hours);
        // The second argument replaces the text when less than one second is left, as for 0 and
        // -5.
        EXPECT_EQ(DUtil::TimeToString(seconds, "over"), seconds < 1 ? "over" : time.hours);
        EXPECT_EQ(DUtil::TimeToDayString(ticks), time.days);
        EXPECT_EQ(DUtil::GetFormatClockFromSeconds(time.seconds), time.clock);
    }
    EXPECT_EQ(DUtil::SecondToShortString(600), "10 : 00");
    EXPECT_EQ(DUtil::SecondToShortString(65), "01 : 05");
    // The result is above the range of a 32-bit int, so the multiplication must be done in 64
    // bits.
    EXPECT_EQ(DUtil::HourToMilliseconds(1000), 3'600'000'000);
}

TEST(DUtilDates, TellHowLongAgoSomethingWas) {
    Game game;
    // In this POSIX notation a negative offset lies east of Greenwich, so local time is seven
    // hours ahead of UTC.
    const TimeZoneForTest zone("ICT-7");
    struct Case {
        DateTime now, date;
        std::string text;
    };
    // Calendar days count, not elapsed hours: two minutes across midnight are already "Yesterday".
    // From the fourth day on the date itself is written, and a date in the future reads as
    // "Today".
    const Case cases[] = {
        {LocalTime(2024, 6, 10, 23, 59), LocalTime(2024, 6, 10), "Today"},
        {LocalTime(2024, 6, 10, 0, 1), LocalTime(2024, 6, 9, 23, 59), "Yesterday"},
        {LocalTime(2025, 1, 1, 12), LocalTime(2024, 12, 31), "Yesterday"},
        {LocalTime(2024, 6, 10, 12), LocalTime(2024, 6, 8, 12), "2 days ago"},
        {LocalTime(2024, 6, 10, 12), LocalTime(2024, 6, 7, 2), "3 days ago"},
        {LocalTime(2024, 6, 10, 12), LocalTime(2024, 6, 6, 12), "6/6/2024"},
        {LocalTime(2024, 6, 10, 12), LocalTime(2024, 6, 11), "Today"},
    };
    for (const Case& when : cases) {
        WallClock::Set(when.now);
        EXPECT_EQ(DUtil::GetTimePassed(when.date), when.text);
    }
}

TEST(DUtilDates, CountFromTheirMilestone) {
    Game game;
    const TimeZoneForTest zone("ICT-7");
    // One day and five seconds after the start of 2011. Seconds give 86,405, minutes are cut from
    // 1440.08 to 1440, and the day count is 2 because the first day counts as 1.
    WallClock::Set(LocalTime(2011, 1, 2, 0, 0, 5));
    EXPECT_EQ(DUtil::GetNumberOfSecondsFromMilestone(), 86'405);
    EXPECT_EQ(DUtil::GetNumberOfMiliSecondsFromMilestone(), 86'405'000);
    EXPECT_EQ(DUtil::GetNumberOfMinutesFromMilestone(), 1440);
    EXPECT_EQ(DUtil::GetUnixTimeStamp(), 1'293'901'205);  // seven hours earlier
    EXPECT_EQ(DUtil::GetNumberOfDayFromMilestone(), 2);

    WallClock::Set(LocalTime(2024, 12, 24));
    EXPECT_EQ(DUtil::GetNumberOfDayFromMilestone(), 5107);  // 13 x 365.24 + 359
    // This variant counts whole days from zero, so February 1 gives 31 despite the late hour, and
    // an unset date gives -1.
    EXPECT_EQ(DUtil::GetNumberOfDayFromMilestoneFMaster(DateTime(2011, 2, 1, 23)), 31);
    EXPECT_EQ(DUtil::GetNumberOfDayFromMilestoneFMaster(DateTime()), -1);
    // Only year and month count: 12 + 2 - 11 = 3, though barely two months lie between the dates.
    // Swapping the dates gives the same positive number.
    EXPECT_EQ(DUtil::DiffMonth(DateTime(2023, 11, 30), DateTime(2024, 2, 1)), 3);
    EXPECT_EQ(DUtil::DiffMonth(DateTime(2024, 2, 1), DateTime(2023, 11, 30)), 3);

    // The day is packed as month times 100 plus day, so December 24 is 1224. Ads are held back
    // only when the stored number equals today's.
    EXPECT_EQ(DUtil::GetToday(), 1224);
    for (const auto& [skipDate, canShow] :
         {std::pair(0, true), {-1, true}, {1224, false}, {1124, true}, {1223, true}})
        EXPECT_EQ(DUtil::CanShowAdsToday(skipDate), canShow) << skipDate;
}

TEST(DUtilDates, ReadStoredTimes) {
    Game game;
    const DateTime now(2024, 6, 10, 12, 0, 0, engine::TimeKind::Utc), stored(2023, 1, 2, 3, 4, 5);
    WallClock::Set(now);
    struct Case {
        std::string text;
        std::optional<DateTime> time;
    };
    // A stored time may be a tick count or a written date. The other texts count as nothing
    // stored, so the nullable loader returns no value and the plain one falls back to the clock's
    // time.
    const Case cases[] = {{std::to_string(stored.Ticks()), stored},
                          {"2023-01-02 03:04:05", stored},
                          {"", {}},
                          {"0", {}},
                          {"-5", {}},
                          {"3155378976000000000", {}},
                          {"soon", {}}};
    for (const Case& saved : cases) {
        engine::SettingsStore::SetText("lastOffer", saved.text);
        EXPECT_EQ(DUtil::LoadDateTimeInTick_Nullable("lastOffer"), saved.time) << saved.text;
        EXPECT_EQ(DUtil::LoadDateTimeInTick("lastOffer", true), saved.time.value_or(now)) << saved.text;
    }
    // The parser itself accepts "0" as the default time, unlike the loaders above. With true, a
    // number beyond the range gives the present instead.
    EXPECT_EQ(DUtil::TickStringToDateTime("0", true), DateTime());
    EXPECT_EQ(DUtil::TickStringToDateTime("3155378976000000000", true), now);
}

TEST(DateTimeExtensions, TakesATimeAsItReads) {
    // The time is 1.9 seconds past the epoch and marked Local. The result 1 shows that the
    // fraction is cut and that no zone offset is applied.
    const DateTime time(TimeSpan::FromSeconds(1.9).ticks + DateTime(1970, 1, 1).Ticks(),
                        engine::TimeKind::Local);
    EXPECT_EQ(DateTimeExtensions::ToUnixTimeStamp(time), 1);
}
