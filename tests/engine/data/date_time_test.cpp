#include "engine/data/date_time.h"

#include <gtest/gtest.h>

#include "engine/core/error.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"

using engine::DateTime, engine::LocalTimeZone, engine::TimeKind, engine::TimeSpan, engine::WallClock;

class DateTimeTest : public testing::Test {
protected:
    DateTimeTest() { LocalTimeZone::Set("CET-1CEST,M3.5.0,M10.5.0/3"); }
    ~DateTimeTest() override {
        LocalTimeZone::Set("");
        WallClock::FollowSystem();
    }
};

TEST_F(DateTimeTest, CountsTicksSinceTheYears1And1601And1970) {
    const DateTime date(2024, 2, 29, 18, 5, 9, TimeKind::Utc);
    EXPECT_EQ(date.Ticks(), 638448267090000000);
    EXPECT_EQ(date.ToFileTime(), 133537035090000000);
    EXPECT_EQ(date.ToUnixSeconds(), 1709229909);
    EXPECT_EQ(DateTime::FromFileTime(date.ToFileTime()).ToUtc(), date);
    EXPECT_EQ(DateTime::FromUnixSeconds(1709229909), date);
    EXPECT_EQ(date.DayOfWeek(), 4);
    EXPECT_EQ(date.DayOfYear(), 60);
    EXPECT_EQ(DateTime(1, 1, 1).Ticks(), 0);
    EXPECT_EQ(DateTime(DateTime::kMaxTicks).ToText("yyyy-MM-dd HH:mm:ss.fffffff"),
              "9999-12-31 23:59:59.9999999");
}

TEST_F(DateTimeTest, KnowsLocalTimeAndSummerTime) {
    const auto local = [](int month, int day, int hour, int minute) {
        return DateTime(2024, month, day, hour, minute, 0, TimeKind::Local).ToUtc().ToText("MM-dd HH:mm");
    };
    EXPECT_EQ(local(1, 1, 0, 30), "12-31 23:30");
    EXPECT_EQ(local(7, 1, 12, 0), "07-01 10:00");
    EXPECT_EQ(local(10, 27, 1, 59), "10-26 23:59");
    EXPECT_EQ(local(10, 27, 2, 30), "10-27 01:30");  // comes twice
    EXPECT_EQ(local(3, 31, 2, 30), "03-31 01:30");   // is left out
    EXPECT_EQ(DateTime(2024, 7, 1, 22, 0, 0, TimeKind::Utc).ToLocal(), DateTime(2024, 7, 2));
    EXPECT_EQ(LocalTimeZone::BaseOffset(), TimeSpan::FromHours(1));

    LocalTimeZone::Set("ICT-7");
    EXPECT_EQ(DateTime(2024, 1, 1).ToUtc(), DateTime(2023, 12, 31, 17, 0, 0));
    EXPECT_EQ(DateTime(2024, 1, 1).ToUtc().ToUtc(), DateTime(2023, 12, 31, 17, 0, 0));
}

TEST_F(DateTimeTest, WritesAndReadsPatterns) {
    const DateTime date(2024, 5, 3, 0, 7, 9, TimeKind::Local);
    const std::pair<const char*, const char*> cases[] = {
        {"yyyy-MM-dd HH:mm:ss", "2024-05-03 00:07:09"},
        {"MM/dd/yyyy HH:mm:ss", "05/03/2024 00:07:09"},
        {"d/M/yyyy H:mm:ss", "3/5/2024 0:07:09"},
        {"ddd, dd MMM yyyy HH:mm:ss 'GMT'", "Fri, 03 May 2024 00:07:09 GMT"},
        {"dddd d MMMM yyyy h\\h mm ss tt", "Friday 3 May 2024 12h 07 09 AM"},
        {"", "5/3/2024 12:07:09 AM"},
        {"s", "2024-05-03T00:07:09"},
        {"o", "2024-05-03T00:07:09.0000000+02:00"},
    };
    for (const auto& [pattern, text] : cases) {
        EXPECT_EQ(date.ToText(pattern), text);
        EXPECT_EQ(DateTime::Parse(text, pattern), date) << text;
    }
    EXPECT_EQ(date.ToText("d"), "5/3/2024");
    EXPECT_EQ(date.ToText("t"), "12:07 AM");
    EXPECT_EQ(engine::Format("{0:MMMM_d_yyyy_h_mm_tt}", date), "May_3_2024_12_07_AM");
}

TEST_F(DateTimeTest, ReadsTheUsualFormsAndRefusesTheRest) {
    const DateTime evening(2024, 5, 31, 18, 30, 0);
    for (const char* text :
         {"2024-05-31T18:30:00", "2024-05-31 18:30", "2024/05/31 18:30:00", "5/31/2024 6:30:00 PM",
          " 05/31/2024 18:30 ", "2024-05-31T18:30:00.0000Z", "2024-05-31T23:30:00+07:00"})
        EXPECT_EQ(DateTime::Parse(text), evening) << text;
    EXPECT_EQ(DateTime::Parse("2024-05-31T18:30:00Z")->Kind(), TimeKind::Utc);
    EXPECT_EQ(DateTime::Parse("2024-05-31T18:30:00+02:00")->Kind(), TimeKind::Local);
    EXPECT_EQ(DateTime::Parse("2024-05-31T18:30:00")->Kind(), TimeKind::Unspecified);
    EXPECT_EQ(DateTime::Parse("2024-05-31 18:30:00.25")->Ticks() - evening.Ticks(), 2'500'000);

    for (const char* text : {"", "now", "2023-02-29", "2024-13-01", "2024-05-31 24:00", "5/31/2024 13:00 PM",
                             "2024-05-31x", "0000-01-01", "0001-01-01T00:00:00+01:00"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    EXPECT_FALSE(DateTime::Parse("Mon, 31 May 2024", "ddd, dd MMM yyyy"));  // it was a Friday
}

TEST_F(DateTimeTest, CountsOnAndRaisesOutsideOfItsYears) {
    const DateTime date(2024, 1, 31, 12);
    EXPECT_EQ(date.AddMonths(1), DateTime(2024, 2, 29, 12));
    EXPECT_EQ(date.AddMonths(-2), DateTime(2023, 11, 30, 12));
    EXPECT_EQ(date + TimeSpan::FromDays(30.5), DateTime(2024, 3, 2));
    EXPECT_THROW(date.AddMonths(12 * 8000), engine::Error);
    EXPECT_THROW(date + TimeSpan::FromDays(1e300), engine::Error);
    EXPECT_THROW(DateTime(-1), engine::Error);
    EXPECT_THROW(DateTime(2023, 2, 29), engine::Error);
}

TEST(TimeSpan, ShowsItsParts) {
    const TimeSpan time = TimeSpan::FromSeconds(93784.5);
    EXPECT_EQ(time.ToText(), "1.02:03:04.5");
    EXPECT_EQ((-time).ToText(), "-1.02:03:04.5");
    EXPECT_EQ(TimeSpan::FromSeconds(65).ToText("m\\:ss"), "1:05");
    EXPECT_EQ(time.ToText("hh\\h\\ mm\\m\\ ss\\s"), "02h 03m 04s");
    EXPECT_EQ(engine::Format("{0:hh\\:mm\\:ss}", time), "02:03:04");
    EXPECT_EQ(time.TotalHours(), 93784.5 / 3600);
}

TEST_F(DateTimeTest, TheClockStandsStillOnceItIsSet) {
    const double before = engine::MonotonicClock::Seconds();
    WallClock::Set(DateTime(2030, 1, 1, 0, 0, 0, TimeKind::Local));
    WallClock::Advance(TimeSpan::FromHours(1));
    EXPECT_EQ(WallClock::Now(), DateTime(2030, 1, 1, 1));
    EXPECT_EQ(WallClock::UtcNow(), DateTime(2030, 1, 1, 0));
    const double after = engine::MonotonicClock::Seconds();
    EXPECT_GE(after, before + 3600);
    WallClock::FollowSystem();
    EXPECT_GE(engine::MonotonicClock::Seconds(), after);
}
