#include "engine/data/value.h"

#include <gtest/gtest.h>

#include "engine/core/describe.h"

using engine::Value;

namespace {

struct Reading {
    DESCRIBED_RECORD()
    float low = 0, high = 0;
    double mean = 0;
};
DESCRIBE(Reading, low, high, mean)

}  // namespace

TEST(Value, JsonKeepsNumbersThatItHasNoSignsFor) {
    const std::string json = engine::ToJson(Reading{-engine::kInfinity, engine::kInfinity, std::nan("")});
    Reading reading;
    engine::FromJson(reading, json);
    EXPECT_EQ(reading.low, -engine::kInfinity) << json;
    EXPECT_EQ(reading.high, engine::kInfinity);
    EXPECT_TRUE(std::isnan(reading.mean));
}

// Texts from outside may hold anything; what is nested without end would overflow the stack later.
TEST(Value, JsonHasALimitedDepth) {
    const auto nested = [](std::size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_EQ(Value::ParseJson(nested(100)).ToJson(), nested(100));
    EXPECT_THROW(Value::ParseJson(nested(1'000'000)), engine::Error);
}

TEST(Value, MembersKeepTheirOrderAndStandOnce) {
    EXPECT_EQ(Value::ParseJson(R"({"b": 1, "a": {"b": 2}})").ToJson(), R"({"b":1,"a":{"b":2}})");
    EXPECT_THROW(Value::ParseJson(R"({"a": 1, "b": 2, "a": 3})"), engine::Error);
}
