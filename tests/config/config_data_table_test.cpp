#include "config/config_data_table.h"

#include <gmock/gmock.h>

#include "engine/core/error.h"

namespace {

using engine::Error;
using testing::ElementsAre, testing::HasSubstr, testing::ThrowsMessage;

DESCRIBED_ENUM(Taste, int, Sweet = 0, Sour = 3)

struct Fruit {
    DESCRIBED_RECORD()
    std::string name;
    std::int16_t colour = 0;
    int price = 0;
    bool ripe = false;
    float weight = 0;
    Taste taste = Taste::Sweet;

    int half = 0;
    void ParseData() {
        if (price % 2) throw Error("the price can't be halved");
        half = price / 2;
    }
};
DESCRIBE(Fruit, name, colour, (price, "999999998"), (ripe, "false"), (weight, "0.5"), (taste, "Sour"))

class ConfigFruit : public VAzaveziru::GConfigDataTable<Fruit> {
public:
    int loads = 0;

private:
    void OnDataLoaded() override {
        ++loads;
        RebuildIndexField("name");
        RebuildIndexField("colour");
        ParseRecords();
    }
};

struct Note {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;
    static constexpr std::string_view kComment = "//";
    int id = 0;
};
DESCRIBE(Note, id)
class ConfigNote : public VAzaveziru::GConfigDataTable<Note> {};

const std::string kHeader = "name\tcolour\tprice\tripe\tweight\ttaste\n";

std::vector<std::string> NamesOf(std::span<Fruit* const> fruits) {
    std::vector<std::string> names;
    for (const Fruit* fruit : fruits) names.push_back(fruit->name);
    return names;
}

TEST(ConfigDataTable, ReadsCellsByTheTypeOfTheirColumn) {
    ConfigFruit table;
    table.LoadFromString(kHeader + " Pear \t 7 \t12\tTRUE\t-1.5\t3\r\nPlum\t-2\t\t\t \t\r\tsour\t0\t0\t1\tSWEET");
    EXPECT_EQ(table.count(), 0);  // the last line has a cell too few
}

TEST(ConfigDataTable, LoadsReplaceUnlessTheyAppend) {}

}  // namespace
