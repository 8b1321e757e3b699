#include <gtest/gtest.h>

#include "engine/math/matrix.h"

using engine::Rotation, engine::Vec3;

TEST(Rotation, YawGrowsToTheRightAndPitchDownward) {
    EXPECT_EQ(Rotation::Euler(0, 90, 0) * Vec3::Forward(), Vec3::Right());
    EXPECT_EQ(Rotation::Euler(90, 0, 0) * Vec3::Forward(), -Vec3::Up());
    EXPECT_EQ(Rotation::Euler(0, 90, 90) * Vec3::Right(), Vec3::Up());  // z first
}

TEST(Rotation, EulerAnglesReadBackWithinOneTurn) {
    for (const Vec3 angles : {Vec3{10, 350, 20}, Vec3{340, 180, 0}, Vec3{0, 0, 0}, Vec3{45, 270, 300}}) {
        const Vec3 back = Rotation::Euler(angles).EulerAngles();
        EXPECT_NEAR(back.x, angles.x, 0.01f);
        EXPECT_NEAR(back.y, angles.y, 0.01f);
        EXPECT_NEAR(back.z, angles.z, 0.01f);
    }
}

TEST(Rotation, LookPutsForwardOnTheDirection) {
    for (const Vec3 way : {Vec3{1, 0, 0}, Vec3{0, 0, -1}, Vec3{1, 2, 3}, Vec3{0, 1, 0}, Vec3{-1, -1, 0.5f}})
        EXPECT_LT(engine::Distance(Rotation::Look(way).Forward(), way.Normalized()), 1e-3f);
}

TEST(Vector, ShorterThanAHundredthOfAMillimetreHasNoDirection) {
    EXPECT_EQ((Vec3{0.000009f, 0, 0}).Normalized(), Vec3());
    EXPECT_EQ((Vec3{0.00002f, 0, 0}).Normalized(), Vec3::Right());
}

TEST(Numbers, IntegersSaturateAndHalvesRoundToEven) {
    EXPECT_EQ(engine::ToInt(1e30f), 2147483647);
    EXPECT_EQ(engine::ToInt(-1e30), -2147483647 - 1);
    EXPECT_EQ(engine::ToInt(std::nanf("")), 0);
    EXPECT_EQ(engine::RoundToInt(2.5), 2);
    EXPECT_EQ(engine::RoundToInt(3.5), 4);
    EXPECT_EQ(engine::RoundToInt(-2.5), -2);
}

TEST(Numbers, SmoothDampArrivesWithoutPassingItsGoal) {
    float value = 0, speed = 0;
    for (int i = 0; i < 300; ++i) {
        value = engine::SmoothDamp(value, 10, speed, 0.3f, engine::kInfinity, 1 / 60.0f);
        ASSERT_LE(value, 10);
    }
    EXPECT_NEAR(value, 10, 0.001f);
}

TEST(Matrix, InverseUndoesAPlacement) {
    const engine::Matrix place = engine::Matrix::Place({1, 2, 3}, Rotation::Euler(20, 40, 60), {2, 3, 0.5f});
    EXPECT_LT(engine::Distance((place.Inverse() * place).Point({4, 5, 6}), {4, 5, 6}), 1e-4f);
}
