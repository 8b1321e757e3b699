#include <gtest/gtest.h>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"
#include "engine/data/date_time.h"

using engine::DateTime;

namespace {

DESCRIBED_ENUM(Fruit, int, Apple = 0, Pear = 4)

struct Basket {
    DESCRIBED_RECORD()
    Fruit best = Fruit::Apple;
    std::vector<int> prices{7};
    engine::OrderedMap<int, std::string> names;
    engine::OrderedMap<Fruit, int> amounts;
    std::optional<DateTime> picked, eaten;
    std::vector<std::tuple<bool, Fruit>> taken;
};
DESCRIBE(Basket, best, prices, names, amounts, picked, eaten, taken)

}  // namespace

TEST(ForeignRecords, KeepTheFormThatOthersGiveThem) {
    const std::string text =
        R"({"best":4,"prices":[7],"names":{"12":"a","3":"b"},"amounts":{"Pear":2},)"
        R"("picked":"2025-03-05T12:00:00.0000000Z","eaten":null,"taken":[{"Item1":true,"Item2":4}]})";
    const engine::ForeignRecords foreign;
    Basket basket;
    engine::FromJson(basket, text);
    EXPECT_EQ(basket.picked, DateTime(2025, 3, 5, 12));
    EXPECT_EQ(basket.taken.at(0), std::tuple(true, Fruit::Pear));
    EXPECT_EQ(engine::ToJson(basket), text);
}

TEST(ForeignRecords, MayHoldMoreOrNothing) {
    Basket basket;
    const char* const text = R"({"prices": null, "weight": {"kg": 3}, "best": 4})";
    {
        const engine::ForeignRecords foreign;
        engine::FromJson(basket, text);
    }
    EXPECT_EQ(basket.best, Fruit::Pear);
    EXPECT_EQ(basket.prices, std::vector{7});
    EXPECT_THROW(engine::FromJson(basket, text), engine::Error);
    EXPECT_EQ(engine::WriteFields(&basket, Basket::DescribedType())["best"], "Pear");
}
