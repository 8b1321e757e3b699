/*
 * Checks that the map goes through its keys in the order they were first added, and that copied
 * and moved maps do not affect each other.
 */
#include "engine/core/ordered_map.h"

#include <gtest/gtest.h>

using Map = engine::OrderedMap<std::string, int>;

namespace {

std::string Keys(const Map& map) {
    std::string all;
    for (const auto& [key, value] : map) all += key;
    return all;
}

}  // namespace

TEST(OrderedMap, KeepsTheOrderOfInsertion) {
    Map map = {{"z", 1}, {"a", 2}, {"m", 3}};
    // A new value for a known key keeps its place; only erasing and adding again moves "a" to the
    // end.
    map["z"] = 4;
    map["b"] = 5;
    EXPECT_EQ(Keys(map), "zamb");
    EXPECT_TRUE(map.erase("a"));
    EXPECT_FALSE(map.erase("a"));
    map["a"] = 6;
    EXPECT_EQ(Keys(map), "zmba");
    EXPECT_EQ(*map.Find(std::string_view("a")), 6);
    EXPECT_EQ(map.Find("x"), nullptr);
    EXPECT_THROW(map.at("x"), engine::Error);
}

TEST(OrderedMap, CopiesStandOnTheirOwn) {
    Map first = {{"a", 1}, {"b", 2}};
    Map copy = first;
    const Map moved = std::move(first);
    copy["b"] = 3;
    copy.erase(copy.begin());
    EXPECT_EQ(Keys(copy), "b");
    EXPECT_EQ(moved.at("b"), 2);
    EXPECT_EQ(Keys(moved), "ab");
    EXPECT_TRUE(first.empty());
    // A map that was moved from is empty and can be filled again.
    first["c"] = 1;
    EXPECT_EQ(Keys(first), "c");
}
