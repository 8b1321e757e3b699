/*
 * Checks the collection and list helpers on small literal containers, and the random ones by
 * drawing 4000 times and comparing the counts with a tolerance. Calls within one test build on
 * what the previous call left in the list or map, so their order is part of the expected values.
 * Tests that draw random numbers or create scene objects construct a Game first, while the plain
 * container tests run without one.
 */
#include <gmock/gmock.h>

#include <map>

#include "core/list_extensions.h"
#include "engine/scene/scene_object.h"
#include "engine/test/game.h"
#include "unused/core/collection_extensions.h"

using engine::test::Game;
using testing::ElementsAre, testing::IsEmpty;
using namespace Orvale;

TEST(CollectionExtensions, FindsAndAdds) {
    std::map<std::string, int> prices = {{"a", 2}, {"b", 2}, {"c", 1}};
    // Both "a" and "b" hold 2, and the map's key order makes "a" the match.
    EXPECT_EQ(CollectionExtensions::KeyByValue(prices, 2), "a");
    EXPECT_EQ(CollectionExtensions::KeyByValue(prices, 9), "");
    // GetDefault returns a reference into the map, so this assignment stores 5 under the new key
    // "d". The fallback 7 on the next line then goes unused, while the missing "e" is inserted
    // with it.
    CollectionExtensions::GetDefault(prices, "d") = 5;
    EXPECT_EQ(CollectionExtensions::GetDefault(prices, "d", 7), 5);
    EXPECT_EQ(CollectionExtensions::GetDefault(prices, "e", 7), 7);
    EXPECT_EQ(prices.at("e"), 7);
    EXPECT_TRUE(CollectionExtensions::Contains(std::vector{1, 2}, 2));
    EXPECT_TRUE(CollectionExtensions::IsNullOrEmpty(std::vector<int>()));
    EXPECT_THAT(ListExtension::join(std::vector{1, 2}, {3}), ElementsAre(1, 2, 3));
}

TEST(CollectionExtensions, DistinctLooksAtEachItemOnce) {
    const std::vector<std::pair<int, char>> items = {{1, 'a'}, {2, 'b'}, {1, 'c'}, {3, 'd'}};
    int asked = 0;
    const auto distinct = CollectionExtensions::Distinct(items, [&](const auto& item) {
        ++asked;
        return item.first;
    });
    // Building the result must not call the key function yet, because the items are filtered while
    // walking. Each walk starts afresh, so the second one gives "abd" again; 'c' drops out because
    // 'a' already used key 1.
    EXPECT_EQ(asked, 0);
    for (int walk = 1; walk <= 2; ++walk) {
        std::string names;
        for (const auto& item : distinct) names += item.second;
        EXPECT_EQ(names, "abd");
    }
}

TEST(CollectionExtensions, CopiesAndClearsRanges) {
    const std::vector<int> source = {1, 2, 3};
    std::vector<int> list;
    CollectionExtensions::Copy(source, list, 0, 2);
    // Copying to index 2 of an empty list grows it to five and fills the gap with zeros.
    EXPECT_THAT(list, ElementsAre(0, 0, 1, 2, 3));
    CollectionExtensions::Copy(source, list, 2, 0, 1);
    EXPECT_THAT(list, ElementsAre(3, 0, 1, 2, 3));
    // The empty count copies the whole source, and the last argument clears what lies behind the
    // copied range.
    CollectionExtensions::Copy(source, list, 0, 0, {}, true);
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 0, 0));
    CollectionExtensions::Copy(source, list, 0, 3);
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 1, 2, 3));

    CollectionExtensions::Clear(list, 2, 0);
    CollectionExtensions::Clear(list, 4);
    CollectionExtensions::Clear(list, 0, 1);
    EXPECT_THAT(list, ElementsAre(0, 2, 3, 1, 0, 0));

    // Adding 1 to kLarge would overflow an int, so the range check must reject these pairs without
    // relying on a wrapped sum.
    constexpr int kLarge = std::numeric_limits<int>::max();
    for (const auto& [start, count] : {std::pair(-1, 1), {0, 7}, {6, 1}, {1, kLarge}, {kLarge, 1}})
        EXPECT_THROW(CollectionExtensions::Clear(list, start, count), engine::Error) << start;
    EXPECT_THROW(CollectionExtensions::Copy(source, list, 1, 0, 3), engine::Error);
    EXPECT_THROW(CollectionExtensions::Copy(source, list, 4, 0), engine::Error);
    EXPECT_THROW(CollectionExtensions::Copy(source, list, 0, -1), engine::Error);
    // The rejected calls must leave the list at its six elements.
    EXPECT_EQ(list.size(), 6u);
}

TEST(ListExtensions, PickAndShuffle) {
    Game game;
    EXPECT_EQ(ListExtensions::RandomElement(std::vector<int>()), 0);
    EXPECT_EQ(ListExtensions::RandomElement(std::vector{7}), 7);

    std::map<int, int> picks;
    const std::vector<int> weights = {0, 1, 3};
    for (int i = 0; i < 4000; ++i) ++picks[ListExtensions::RandomElementByWeight(weights, std::identity())];
    EXPECT_EQ(picks[0], 0);
    // Weight 3 out of a total of 4 gives 3000 of 4000 draws. The tolerance of 150 is more than
    // five standard deviations, so a correct picker hardly ever fails.
    EXPECT_NEAR(picks[3], 3000, 150);
    EXPECT_EQ(ListExtensions::RandomElementByWeight(std::vector{5}, [](int) { return 0; }), 0);

    std::vector<int> list = {1, 2, 3, 4};
    // Indices outside the list and equal indices leave the list as it is.
    for (const auto& [a, b] : {std::pair(-1, 0), {0, 4}, {2, 2}}) ListExtensions::Swap(list, a, b);
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 4));

    // Shuffling must not advance the shared generator, or it would change the sequence that its
    // other users draw.
    const std::uint64_t shared = engine::Random::Shared().State();
    std::map<int, int> firsts;
    for (int i = 0; i < 4000; ++i) {
        list = {1, 2, 3, 4};
        ListExtensions::Shuffle(list);
        ++firsts[list.front()];
    }
    EXPECT_THAT(list, testing::UnorderedElementsAre(1, 2, 3, 4));
    for (int number = 1; number <= 4; ++number) EXPECT_NEAR(firsts[number], 1000, 120);
    EXPECT_EQ(engine::Random::Shared().State(), shared);
}

TEST(ListExtensions, SwitchObjects) {
    Game game;
    const auto a = engine::SceneObject::Create("A"), b = engine::SceneObject::Create("B");
    ListExtensions::DisableAll(std::vector{a, b});
    EXPECT_FALSE(a->IsActive() || b->IsActive());
    ListExtensions::EnableAll(std::vector{b});
    EXPECT_TRUE(!a->IsActive() && b->IsActive());
}
