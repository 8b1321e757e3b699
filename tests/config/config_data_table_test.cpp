/*
 * Checks how a table turns tab-separated text into records, reports bad cells and rows, and finds
 * records by indexed fields. Two small record types stand for real ones: Fruit has columns of
 * several types, defaults and a derived field, Note has its own header and comment rules. Loading
 * splits the rows, reads cells by the described fields and then calls OnDataLoaded, where a table
 * builds its indexes and has its records parsed. Lookups by index depend on that last step, which
 * is put off while a table is appending.
 */
#include "config/config_data_table.h"

#include <gmock/gmock.h>

#include "engine/core/error.h"
#include "engine/test/game.h"

namespace {

using engine::Error;
using testing::ElementsAre, testing::HasSubstr, testing::ThrowsMessage;

// The values leave a gap, so a cell "3" shows that numbers mean the value and not the position in
// the list.
DESCRIBED_ENUM(Taste, int, Sweet = 0, Sour = 3)

struct Fruit {
    DESCRIBED_RECORD()
    std::string name;
    // Sixteen bits, so 40000 must be refused: the largest value is 32767.
    std::int16_t colour = 0;
    int price = 0;
    bool ripe = false;
    float weight = 0;
    Taste taste = Taste::Sweet;

    // Not among the described fields, so it has no column; ParseData derives it from price.
    int half = 0;
    // Throwing here rejects the whole record, just like a cell that can't be read.
    void ParseData() {
        if (price % 2) throw Error("the price can't be halved");
        half = price / 2;
    }
};
// The order is the order of the columns. The second part of a pair is the text read in place of an
// empty cell; colour has none, so an empty cell there is an error. The default price is even, or
// ParseData would refuse each row that relies on it.
DESCRIBE(Fruit, name, colour, (price, "999999998"), (ripe, "false"), (weight, "0.5"), (taste, "Sour"))

class ConfigFruit : public VAzaveziru::GConfigDataTable<Fruit> {
public:
    int loads = 0;

private:
    // ParseRecords is what calls ParseData. It comes after the indexes, yet a record it rejects is
    // not found through them later.
    void OnDataLoaded() override {
        ++loads;
        RebuildIndexField("name");
        RebuildIndexField("colour");
        ParseRecords();
    }
};

struct Note {
    // Overrides what the table would do by default: two lines are skipped before the rows, and
    // lines starting with kComment are left out.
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

// The text mixes three line ends, \\r\\n, \\r and \\n, and each one ends a row. Spaces around
// numbers are ignored but kept in names.
TEST(ConfigDataTable, ReadsCellsByTheTypeOfTheirColumn) {
    ConfigFruit table;
    table.LoadFromString(kHeader +
                         " Pear \t 7 \t12\tTRUE\t-1.5\t3\r\nPlum\t-2\t\t\t \t\rLime\t0\t0\t0\t1\tSWEET\n");
    ASSERT_EQ(table.count(), 3);
    const Fruit& pear = *table.records[0];
    EXPECT_EQ(pear.name, " Pear ");
    EXPECT_EQ(pear.colour, 7);
    EXPECT_TRUE(pear.ripe);
    EXPECT_EQ(pear.weight, -1.5f);
    EXPECT_EQ(pear.taste, Taste::Sour);
    EXPECT_EQ(pear.half, 6);
    // Her empty cells take the defaults from DESCRIBE, and so does weight, whose cell holds just a
    // space.
    const Fruit& plum = *table.records[1];
    EXPECT_EQ(plum.price, 999999998);
    EXPECT_FALSE(plum.ripe);
    EXPECT_EQ(plum.weight, 0.5f);
    EXPECT_EQ(plum.taste, Taste::Sour);
}

TEST(ConfigDataTable, NamesTheFileLineAndColumnOfAnError) {
    const std::pair<std::string, const char*> cases[] = {
        {"Pear\t\t2\t1\t1\t0", "Fruit.txt:2: column 2 (colour): the cell must not be empty"},
        {"Pear\t40000\t2\t1\t1\t0", "Fruit.txt:2: column 2 (colour): 40000 is out of range"},
        {"Pear\t1\t2\t1\t1\tbitter", "Fruit.txt:2: column 6 (taste): \"bitter\""},
        {"Pear\t1\t2\t1\t1", "Fruit.txt:2: 5 cells instead of 6"},
        {"Pear\t1\t2\t1\t1\t0\t", "Fruit.txt:2: 7 cells instead of 6"},
    };
    for (const auto& [rows, message] : cases) {
        ConfigFruit table;
        EXPECT_THAT([&] { table.LoadFromString(kHeader + rows, "Fruit.txt"); },
                    ThrowsMessage<Error>(HasSubstr(message)));
    }
}

TEST(ConfigDataTable, OneBadRowCostsNoOther) {
    // A row can fail while its cells are read, when it is split (an empty line counts as one cell)
    // or in ParseData. In all three cases it is logged and left out, and its neighbours stay. The
    // first pair is spelled out because the braces after it take their type from it.
    for (const auto& [row, message] : {std::pair("Plum\tred\t2\t1\t1\t0", "column 2 (colour): \"red\""),
                                       {"", "1 cells instead of 6"},
                                       {"Plum\t1\t3\t1\t1\t0", "the price can't be halved"}}) {
        engine::test::Game game;
        game.ExpectError("Fruit.txt:3: " + std::string(message));
        ConfigFruit table;
        table.LoadFromString(kHeader + "Pear\t1\t2\t1\t1\t0\n" + row + "\nFig\t1\t2\t1\t1\t0\n", "Fruit.txt");
        EXPECT_THAT(NamesOf(table.FindRecordsByIndex("colour", 1)), ElementsAre("Pear", "Fig")) << row;
    }
}

TEST(ConfigDataTable, SkipsHeaderLinesAndComments) {
    ConfigNote table;
    // Spaces and tabs before the mark don't keep a line from being a comment, so 5 and 7 remain.
    table.LoadFromString("id\nwhat it is\n \t// none\n5\n//6\n7\n");
    ASSERT_EQ(table.count(), 2);
    EXPECT_EQ(table.records[1]->id, 7);
    EXPECT_EQ(table.GetName(), "ConfigNote");
}

// Several records may share a key. They are kept in the order of their rows, and the single lookup
// returns the first: the Fig that costs 4, not the one that costs 6.
TEST(ConfigDataTable, FindsRecordsByIndexedFields) {
    ConfigFruit table;
    table.LoadFromString(
        kHeader + "Pear\t1\t2\t1\t1\t0\nPlum\t2\t2\t1\t1\t0\nFig\t1\t4\t1\t1\t0\nFig\t1\t6\t1\t1\t0\n");
    EXPECT_EQ(table.FindRecordByIndex("colour", 1)->name, "Pear");
    EXPECT_THAT(NamesOf(table.FindRecordsByIndex("colour", 1)), ElementsAre("Pear", "Fig", "Fig"));
    EXPECT_EQ(table.FindRecordByIndex("name", "Fig")->price, 4);
    // Unlike enum names in cells, text keys are compared with their case.
    EXPECT_EQ(table.FindRecordByIndex("name", "fig"), nullptr);
    EXPECT_TRUE(table.FindRecordsByIndex("colour", 9).empty());
    // A key of the wrong kind throws rather than finding nothing, while an int is accepted for the
    // 16-bit colour. A field without an index throws as well.
    EXPECT_THAT([&] { table.FindRecordByIndex("colour", "1"); },
                ThrowsMessage<Error>("Index type and search key mismatch"));
    EXPECT_THAT([&] { table.FindRecordByIndex("price", 2); },
                ThrowsMessage<Error>(HasSubstr("Index not found 1: price")));
}

// A text with a header and no rows counts as loaded, but asking it by index throws and names the
// file. After LeaveEmpty the emptiness is intended, and the same question gives null.
TEST(ConfigDataTable, WithoutRowsNamesItsFileWhenAskedByIndex) {
    ConfigFruit table;
    table.LoadFromString(kHeader + "Fig\t1\t2\t1\t1\t0\n");
    table.LoadFromString(kHeader, "assets/Config/ConfigFruit.txt");
    EXPECT_TRUE(table.isLoaded());
    EXPECT_THAT([&] { table.FindRecordByIndex("name", "Fig"); },
                ThrowsMessage<Error>(
                    "Index not found 1: name (ConfigFruit has no rows: assets/Config/ConfigFruit.txt)"));
    ConfigFruit empty;
    empty.LeaveEmpty();
    EXPECT_EQ(empty.FindRecordByIndex("name", "Fig"), nullptr);
}

TEST(ConfigDataTable, ReplacesItsRecordsUnlessItAppends) {
    ConfigFruit table;
    // Without a BeginLoadAppend before it, this does nothing and OnDataLoaded is not called.
    table.EndLoadAppend();
    EXPECT_EQ(table.loads, 0);
    table.LoadFromString(kHeader + "Pear\t1\t2\t1\t1\t0\n");
    const Fruit* pear = table.FindRecordByIndex("name", "Pear");
    table.LoadFromString(kHeader + "Plum\t2\t2\t1\t1\t0\n");
    EXPECT_THAT(NamesOf(table.records), ElementsAre("Plum"));
    // Replacing the rows must not free the old records, since callers keep plain pointers to them.
    EXPECT_EQ(pear->name, "Pear");  // still there for those who hold it

    table.BeginLoadAppend();
    table.LoadFromString(kHeader + "Fig\t2\t2\t1\t1\t0\n");
    table.LoadFromString(kHeader + "Lime\t2\t2\t1\t1\t0\n");
    // While appending, loads only collect rows. OnDataLoaded runs once, in EndLoadAppend, and the
    // indexes then cover Plum as well as both additions.
    EXPECT_EQ(table.loads, 2);
    table.EndLoadAppend();
    EXPECT_EQ(table.loads, 3);
    EXPECT_THAT(NamesOf(table.FindRecordsByIndex("colour", 2)), ElementsAre("Plum", "Fig", "Lime"));
}

TEST(ConfigDataTable, TakesNewerRecordsFromAnother) {
    ConfigFruit table, newer;
    table.LoadFromString(kHeader + "Pear\t1\t2\t1\t1\t0\nPlum\t2\t2\t1\t1\t0\n");
    newer.LoadFromString(kHeader + "Plum\t3\t8\t1\t1\t0\nFig\t2\t2\t1\t1\t0\n");
    // Records are matched by name and replaced in their place. Fig is new to this table and is not
    // added; the index already leads to the new Plum.
    table.OverrideBy(newer, "name");
    EXPECT_THAT(NamesOf(table.records), ElementsAre("Pear", "Plum"));
    EXPECT_EQ(table.FindRecordByIndex("name", "Plum")->price, 8);
}

}  // namespace
