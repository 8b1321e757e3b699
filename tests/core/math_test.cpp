/*
 * Checks easing curves, vector and segment geometry, number bases, a sine table and a rounding
 * helper against values worked out by hand. The functions are called directly and no Game is
 * needed. Results written through reference parameters are checked beside the return value, since
 * callers depend on both.
 */
#include <gtest/gtest.h>

#include "core/math/mathf_ex.h"
#include "engine/core/error.h"
#include "unused/core/math/fix_round.h"
#include "unused/core/math/sin_cos_table.h"

namespace MathfEx = VAzaveziru::MathfEx;
using engine::Vec2, engine::Vec3, engine::Rotation;
using VAzaveziru::SinCosTable;

TEST(MathfEx, EasesFromStartToEnd) {
    // Lerp doesn't clamp: 2 + (4 - 2) * 2 = 6.
    EXPECT_FLOAT_EQ(MathfEx::Lerp(2, 4, 2), 6);
    EXPECT_FLOAT_EQ(MathfEx::Hermite(2, 4, 0.5f), 3);
    EXPECT_FLOAT_EQ(MathfEx::Sinerp(0, 1, 0.5f), std::sqrt(0.5f));
    EXPECT_FLOAT_EQ(MathfEx::Berp(2, 4, 1), 4);
    // This curve overshoots its target on the way before it settles on it at 1.
    EXPECT_GT(MathfEx::Berp(0, 1, 0.55f), 1);
    EXPECT_FLOAT_EQ(MathfEx::Bounce(1), 0);
    // Angles take the short way round: from 350 to 10 is +20, so halfway is 360, which is not
    // wrapped to 0. The other way is -20, which gives 0.
    EXPECT_FLOAT_EQ(MathfEx::Clerp(350, 10, 0.5f), 360);
    EXPECT_FLOAT_EQ(MathfEx::Clerp(10, 350, 0.5f), 0);
}

TEST(MathfEx, MeasuresVectors) {
    // The difference equals the tolerance exactly, and the comparison is strict.
    EXPECT_FALSE(MathfEx::Approx(1, 1.5f, 0.5f));
    EXPECT_NEAR(MathfEx::AngleBetweenVectors({1, 0}, {0, 1}), 90, 1e-4);
    EXPECT_NEAR(MathfEx::AngleBetweenVectors({0, 1}, {1, 0}), -90, 1e-4);
    // The strict form stops at the end of the segment, while the other one runs on along the line
    // to z = 5.
    EXPECT_EQ(MathfEx::NearestPointStrict({0, 0, 0}, {0, 0, 2}, {1, 1, 5}), Vec3(0, 0, 2));
    EXPECT_EQ(MathfEx::NearestPoint({0, 0, 0}, {0, 0, 2}, {1, 1, 5}), Vec3(0, 0, 5));
    EXPECT_EQ(MathfEx::GetForwardVector(Rotation::Euler(90, 0, 0)), Vec3(0, -1, 0));
    int end = 0;
    // The point lies beyond the second end, so the squared distance is 1 + 1 = 2, and end is set
    // to 2 for that end.
    EXPECT_FLOAT_EQ(MathfEx::SqrDistancePointToSegment({0, 1, 3}, {0, 0, 0}, {0, 0, 2}, end), 2);
    EXPECT_EQ(end, 2);
}

TEST(MathfEx, ConvertsNumberBases) {
    EXPECT_EQ(MathfEx::DecimalToArbitrarySystem(255, 16), "FF");
    EXPECT_EQ(MathfEx::DecimalToArbitrarySystem(-10, 2), "-1010");
    EXPECT_EQ(MathfEx::DecimalToArbitrarySystem(0, 7), "0");
    // The magnitude of the smallest value doesn't fit into its own type, so negating it first
    // would overflow.
    EXPECT_EQ(MathfEx::DecimalToArbitrarySystem(std::numeric_limits<std::int64_t>::min(), 16),
              "-8000000000000000");
    EXPECT_THROW(MathfEx::DecimalToArbitrarySystem(1, 37), engine::Error);

    // "00zz" loses its leading zeros and gives 35 * 36 + 35 = 1295, which is 50F. The 128-bit row
    // needs more than a machine word. Bad input returns an error text here instead of throwing,
    // and "102" fails because 2 is a digit but not one of base 2.
    const struct {
        int from, to;
        const char *text, *result;
    } cases[] = {{16, 10, "ff", "255"},
                 {36, 16, "00zz", "50F"},
                 {10, 2, "000", "0"},
                 {10, 16, "340282366920938463463374607431768211455", "FFFFFFFFFFFFFFFFFFFFFFFFFFFFFFFF"},
                 {10, 2, "", "Error: Nothing in Input String"},
                 {1, 2, "1", "Base requested outside range"},
                 {10, 2, "1-", "Error: Input string must only contain any of 0-9 or A-Z"},
                 {2, 16, "102", "Error: Not a valid number for this input base"}};
    for (const auto& [from, to, text, result] : cases)
        EXPECT_EQ(MathfEx::BaseConvert(from, to, text), result) << text;
}

TEST(MathfEx, FindsWhereASegmentMeetsACapsule) {
    const Vec3 low{0, 0, 5}, high{0, 2, 5};
    Vec3 hit;
    // The axis stands at z = 5 with radius 0.5, so the surface is met at 4.5.
    EXPECT_FLOAT_EQ(MathfEx::LineCapsuleIntersection({0, 1, 0}, {0, 1, 10}, low, high, 0.5f, hit), 4.5f);
    EXPECT_EQ(hit, Vec3(0, 1, 4.5f));
    // At height 2.5 the line just touches the tip of the upper cap, which still counts as a hit.
    EXPECT_FLOAT_EQ(MathfEx::LineCapsuleIntersection({0, 2.5f, 0}, {0, 2.5f, 10}, low, high, 0.5f, hit), 5);
    EXPECT_FLOAT_EQ(MathfEx::LineCapsuleIntersection({0, 5, 5}, {0, -5, 5}, low, high, 0.5f, hit), 2.5f);
    // This segment ends before the surface, and the next one starts inside the capsule. Both are
    // misses, and a miss resets the hit point to zero.
    EXPECT_EQ(MathfEx::LineCapsuleIntersection({0, 1, 0}, {0, 1, 4}, low, high, 0.5f, hit), MathfEx::kMiss);
    EXPECT_EQ(MathfEx::LineCapsuleIntersection({0, 1, 4.9f}, {0, 1, 5.1f}, low, high, 0.5f, hit),
              MathfEx::kMiss);
    EXPECT_EQ(hit, Vec3());

    // A thick shot touches earlier, and the point lies on the capsule itself.
    EXPECT_FLOAT_EQ(
        MathfEx::CapsuleCapsuleClosestIntersection({0, 1, 0}, {0, 1, 10}, 0.5f, low, high, 0.5f, hit), 16);
    // The returned 16 is a squared distance: the radii add up to 1, so the moving capsule stops
    // after 4 units. The hit point still uses the target's own radius, 5 - 0.5.
    EXPECT_EQ(hit, Vec3(0, 1, 4.5f));
    // The axes pass at distance 1, exactly the sum of the radii, so this touch counts. The thin
    // line below passes at the same distance and misses the radius of 0.5.
    EXPECT_TRUE(MathfEx::CheckCapsuleCapsuleHitPoint({1, 0, 0}, {1, 0, 9}, 0.5f, low, high, 0.5f, hit));
    EXPECT_FALSE(MathfEx::CheckLineCapsuleHitPoint({1, 0, 0}, {1, 0, 9}, low, high, 0.5f, hit));
}

TEST(MathfEx, FindsTheNearestPointsOfTwoSegments) {
    const struct {
        Vec3 a, b, c, d;
        float squared;
    } cases[] = {{{0, 0, 0}, {2, 0, 0}, {1, 1, -1}, {1, 1, 1}, 1},
                 {{0, 0, 0}, {2, 0, 0}, {3, 0, 1}, {3, 0, 2}, 2},
                 {{0, 0, 0}, {2, 0, 0}, {0, 3, 0}, {2, 3, 0}, 9}};
    for (const auto& [a, b, c, d, squared] : cases) {
        Vec3 first, second;
        EXPECT_FLOAT_EQ(MathfEx::SqrDistanceSegmentToSegment(a, b, c, d, first, second), squared);
        EXPECT_FLOAT_EQ(MathfEx::SegmentSegmentMinDistanceSquared(a, b, c, d, first, second), squared);
        // Parallel segments have many nearest pairs, so the test only asks that the returned
        // points lie at the returned distance.
        EXPECT_FLOAT_EQ((first - second).SquaredLength(), squared);
    }
    Vec3 first, second;
    // One segment has shrunk to a point, which must not lead to a division by its zero length.
    EXPECT_FLOAT_EQ(
        MathfEx::SegmentSegmentMinDistanceSquared({1, 1, 1}, {1, 1, 1}, {0, 0, 1}, {5, 0, 1}, first, second),
        1);
    // The second segment ends on the first, and touching counts as crossing. The next pair is
    // parallel and never meets.
    EXPECT_TRUE(MathfEx::FasterLineSegmentIntersection(Vec2{0, 0}, Vec2{2, 2}, Vec2{2, 0}, Vec2{1, 1}));
    EXPECT_FALSE(MathfEx::FasterLineSegmentIntersection(Vec2{0, 0}, Vec2{2, 2}, Vec2{2, 0}, Vec2{4, 2}));
}

TEST(SinCosTable, ReadsTheEntryBelow) {
    EXPECT_EQ(SinCosTable::Sin(-0.0001f), 0);
    EXPECT_EQ(SinCosTable::Sin(MathfEx::TWO_PI), 0);
    // Five whole steps fit into 0.01, so the table gives the sine of -0.0087. The tolerance is
    // smaller than a step, so a neighbouring entry would fail.
    EXPECT_NEAR(SinCosTable::Sin(-0.01f), -0.00872665f, 5e-4);  // a step is 17e-4
    EXPECT_NEAR(SinCosTable::Cos(MathfEx::PI), -1, 1e-4);
}

TEST(FixRound, LiftsExactHalves) {
    EXPECT_FLOAT_EQ(FixRound::FloatValue::Round(0.0625f), 0.063f);
    // Rounding straight to three places would give 1.234, so the helper must lift values just
    // under the half as well.
    EXPECT_FLOAT_EQ(FixRound::FloatValue::Round(1.23449f), 1.235f);
    EXPECT_FLOAT_EQ(FixRound::FloatValue::Round(2.5f), 2.5f);
}
