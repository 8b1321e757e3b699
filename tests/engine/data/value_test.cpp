#include "engine/data/value.h"

#include <gtest/gtest.h>

using engine::Value;

// Texts from outside may hold anything; what is nested without end would overflow the stack later.
TEST(Value, JsonHasALimitedDepth) {
    const auto nested = [](std::size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_EQ(Value::ParseJson(nested(100)).ToJson(), nested(100));
    EXPECT_THROW(Value::ParseJson(nested(1'000'000)), engine::Error);
}
