/*
 * Draws from sources with fixed seeds, so each run sees the same numbers. Exact values pin the
 * sequence, and thousands of draws check limits and even spread.
 */
#include "engine/core/random.h"

#include <gtest/gtest.h>

#include <set>

using engine::RandomSource;

TEST(Random, IsTheSameOnEveryMachine) {
    RandomSource source(42);
    EXPECT_EQ(source.Bits(), 13679457532755275413u);
    EXPECT_EQ(source.Range(0, 1000), 291);
    EXPECT_FLOAT_EQ(source.Range(0.0f, 1.0f), 0.27860123f);
    // Restoring the state must repeat the next point exactly.
    const std::uint64_t saved = source.State();
    const engine::Vec3 point = source.OnUnitSphere();
    source.SetState(saved);
    EXPECT_EQ(source.OnUnitSphere(), point);
}

TEST(Random, IntegersExcludeTheUpperEnd) {
    RandomSource source(1);
    std::set<int> up, down;
    for (int i = 0; i < 1000; ++i) {
        up.insert(source.Range(-1, 3));
        // With the ends reversed it is still the second that is left out, giving 3 and 2 but not
        // 1.
        down.insert(source.Range(3, 1));
        EXPECT_EQ(source.Range(5, 5), 5);
        // The span between these ends does not fit an int.
        source.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    }
    EXPECT_EQ(up, (std::set{-1, 0, 1, 2}));
    EXPECT_EQ(down, (std::set{2, 3}));
}

TEST(Random, FloatsStayBetweenTheirEnds) {
    RandomSource source(1);
    // Equal ends, reversed ends of very different size, and two neighbouring floats, where
    // rounding could step outside.
    const std::pair<float, float> ranges[] = {{0.1f, 0.1f}, {1e20f, 1e-5f}, {-3, 4}, {0.1f, 0.10000001f}};
    for (const auto& [from, to] : ranges) {
        for (int i = 0; i < 1000; ++i) {
            const float value = source.Range(from, to);
            ASSERT_GE(value, std::min(from, to));
            ASSERT_LE(value, std::max(from, to));
        }
    }
}

TEST(Random, PointsFillTheSphereEvenly) {
    RandomSource source(7);
    constexpr int kCount = 20000;
    engine::Vec3 sum, turned;
    int near = 0;
    for (int i = 0; i < kCount; ++i) {
        const engine::Vec3 point = source.InsideUnitSphere();
        sum += point;
        near += point.Length() < 0.5f;
        EXPECT_NEAR(source.OnUnitSphere().Length(), 1, 1e-5f);
        EXPECT_LE(source.InsideUnitCircle().Length(), 1.00001f);
        turned += source.Rotation() * engine::Vec3::Forward();
    }
    EXPECT_LT(sum.Length() / kCount, 0.02f);
    EXPECT_LT(turned.Length() / kCount, 0.02f);
    // Half the radius holds an eighth of the volume, since 0.5 cubed is 1 / 8. Points crowded
    // towards the centre would give more.
    EXPECT_NEAR(near / static_cast<float>(kCount), 1 / 8.0f, 0.01f);
}
