/*
 * Checks curves and gradients, both as made in code and as read from JSON. The two helpers parse a
 * text, let ReadValue fill a default object and return it, so an error thrown on the way reaches
 * the test. What was read is then written with WriteValue and read once more, and must give the
 * same result at the same time.
 */
#include <gtest/gtest.h>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"

using engine::Colour, engine::Curve, engine::Gradient, engine::Value;

namespace {

Gradient GradientFrom(const char* json) {
    Gradient gradient;
    ReadValue(gradient, Value::ParseJson(json));
    return gradient;
}

Curve CurveFrom(const char* json) {
    Curve curve;
    ReadValue(curve, Value::ParseJson(json));
    return curve;
}

}  // namespace

TEST(Curve, PassesThroughItsPointsAndNeverBeyondThem) {
    // The two keys at height 1 are the trap: a smooth curve through them could swell above 1
    // between 0.2 and 0.7.
    const Curve curve = Curve::Through({{0, 0}, {0.2f, 1}, {0.7f, 1}, {1, -1}});
    for (const Curve::Key& key : curve.Keys()) EXPECT_FLOAT_EQ(curve.At(key.time), key.value);
    // Starts before the first key and goes on past the last, so the held ends are checked as well.
    for (float time = -0.5f; time < 1.5f; time += 0.01f) {
        EXPECT_LE(curve.At(time), 1.00001f);
        EXPECT_GE(curve.At(time), -1.00001f);
    }
    EXPECT_FLOAT_EQ(curve.At(0.5f), 1);
    EXPECT_FLOAT_EQ(curve.At(5), -1);
    EXPECT_EQ(Curve().At(1), 0);
}

TEST(Curve, ReadsEveryFormAndItsOwn) {
    const struct {
        const char* json;
        float time, value;
    } cases[] = {
        {"0.4", 7, 0.4f},
        {"\"Linear\"", 0.3f, 0.3f},
        {"\"EaseOut\"", 0.5f, 0.75f},
        {"\"EaseIn\"", 0.5f, 0.25f},
        {"\"EaseInOut\"", 0.5f, 0.5f},
        {"[[0, 2], [2, 4]]", 1, 3},
        {"[[0, 0, 1, 1], [1, 1, 1, 1]]", 0.25f, 0.25f},
        {R"({"keys": [[0, 0, 1, 1], [1, 1, 1, 1]], "wrap": "Loop"})", 3.25f, 0.25f},
        {R"({"keys": [[0, 0, 1, 1], [1, 1, 1, 1]], "wrap": "PingPong"})", 1.25f, 0.75f},
    };
    for (const auto& [json, time, value] : cases) {
        const Curve curve = CurveFrom(json);
        EXPECT_NEAR(curve.At(time), value, 1e-5f) << json;
        EXPECT_NEAR(CurveFrom(WriteValue(curve).ToJson().c_str()).At(time), value, 1e-5f) << json;
    }
    // An unknown name, a key without a value, keys of different lengths and an object without keys
    // must be refused.
    for (const char* json : {"\"Wobble\"", "[[1]]", "[[0, 1], [1, 1, 0, 0]]", "{}"})
        EXPECT_THROW(CurveFrom(json), engine::Error) << json;
}

TEST(Gradient, ReadsEveryFormAndItsOwn) {
    EXPECT_EQ(Gradient().At(0.3f), Colour::White());
    EXPECT_EQ(GradientFrom(R"("#FF000080")").At(0.9f).ToHex(), "FF000080");
    EXPECT_EQ(GradientFrom(R"(["#000000", "#FFFFFF", "#FF0000"])").At(0.5f).ToHex(), "FFFFFFFF");
    // 0.25 is a quarter of the way from 0.2 to 0.4, so alpha is 0.75, and 0.75 * 255 gives 191, or
    // BF.
    EXPECT_EQ(GradientFrom(R"([[0.2, "#00FF00FF"], [0.4, "#00FF0000"]])").At(0.25f).ToHex(), "00FF00BF");

    // The alphas stand out of order on purpose; at 0.25 the result must still lie halfway between
    // 0 and 1.
    const Gradient apart = GradientFrom(R"({"colours": [[0, "#FF0000"]], "alphas": [[0.5, 1], [0, 0]]})");
    EXPECT_EQ(apart.At(0.25f), (Colour{1, 0, 0, 0.5f}));
    Gradient again;
    ReadValue(again, WriteValue(apart));
    EXPECT_EQ(again.At(0.25f), apart.At(0.25f));

    EXPECT_THROW(GradientFrom(R"(["nonsense"])"), engine::Error);
    EXPECT_THROW(GradientFrom(R"([[0.5]])"), engine::Error);
}
