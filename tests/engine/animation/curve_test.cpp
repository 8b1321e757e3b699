#include <gtest/gtest.h>

#include "engine/animation/gradient.h"

using engine::Colour, engine::Gradient, engine::Value;

namespace {

Gradient GradientFrom(const char* json) {
    Gradient gradient;
    ReadValue(gradient, Value::ParseJson(json));
    return gradient;
}

}  // namespace

TEST(Gradient, ReadsEveryFormAndItsOwn) {
    EXPECT_EQ(Gradient().At(0.3f), Colour::White());
    EXPECT_EQ(GradientFrom(R"("#FF000080")").At(0.9f).ToHex(), "FF000080");
    EXPECT_EQ(GradientFrom(R"(["#000000", "#FFFFFF", "#FF0000"])").At(0.5f).ToHex(), "FFFFFFFF");
    EXPECT_EQ(GradientFrom(R"([[0.2, "#00FF00FF"], [0.4, "#00FF0000"]])").At(0.25f).ToHex(), "00FF00BF");

    const Gradient apart = GradientFrom(R"({"colours": [[0, "#FF0000"]], "alphas": [[0.5, 1], [0, 0]]})");
    EXPECT_EQ(apart.At(0.25f), (Colour{1, 0, 0, 0.5f}));
    Gradient again;
    ReadValue(again, WriteValue(apart));
    EXPECT_EQ(again.At(0.25f), apart.At(0.25f));

    EXPECT_THROW(GradientFrom(R"(["nonsense"])"), engine::Error);
    EXPECT_THROW(GradientFrom(R"([[0.5]])"), engine::Error);
}
