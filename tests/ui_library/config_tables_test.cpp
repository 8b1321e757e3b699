// The framework's own configuration: its tables, the files that they are imported from, and the test of
// variants.
#include "engine/data/content_bundle.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "ui/framework/bundle_system.h"
#include "ui/framework/config/ab_testing.h"
#include "ui/framework/localization/localization.h"
#include "unused/ui/framework/config_property.h"
#include "unused/ui/framework/cvs_query.h"

namespace PimLibs {

// A row type with one field for each kind of value that the import test reads. The names matter:
// they are the column titles in Rows.txt, where the columns stand in another order.
struct ImportedRow {
    DESCRIBED_RECORD()
    std::string Id;
    // A default other than 0 lets the import test tell a field that was left alone from one that
    // was set to 0.
    int Damage = 7;
    bool IsHeavy = false;
    std::vector<int> Levels;
    SerializableBigInteger Price;
    ChildIndexInfo Place;
    std::vector<ChildIndexInfo> Others;
    BatchMode Mode = BatchMode::Normal;
};
DESCRIBE(ImportedRow, Id, Damage, IsHeavy, Levels, Price, Place, Others, Mode)

namespace {

using engine::Assets;

struct ConfigTables : testing::Test {
    engine::test::Game game;
};

// Joins key and device without a separator, so "10" in the expected lists is key "1" on device 0,
// not key "10".
std::vector<std::string> KeysOf(const ConfigProperty& table) {
    std::vector<std::string> keys;
    for (const ConfigPropertyData& row : table.rows) keys.push_back(row.Key + std::to_string(row.Device));
    return keys;
}
using Keys = std::vector<std::string>;
std::vector<ConfigPropertyData> Rows(const Keys& keys) {
    std::vector<ConfigPropertyData> rows;
    for (const std::string& key : keys) rows.push_back({.Key = key});
    return rows;
}

TEST_F(ConfigTables, VersionsAreNumbers) {
    // The parts count as millions, thousands and ones: 2.13.5 gives 2000000 + 13000 + 5 = 2013005.
    // Empty parts are skipped, so "1..2.3" equals "1.2.3".
    const std::pair<const char*, std::int64_t> cases[] = {
        {"1.0.0", 1000000}, {"2.13.5", 2013005}, {"1.2.3", 1002003}, {"1..2.3", 1002003}};
    for (const auto& [text, number] : cases) EXPECT_EQ(VersionNumber(text), number) << text;
}

TEST_F(ConfigTables, AChildSourceReplacesItsOwnRowsOnly) {
    const auto table = Assets::Make<ConfigProperty>();
    table->SetData(engine::Value::ParseJson(R"([{"Key": "own"}])").AsList());
    table->MergeData(Rows({"a", "b", "c"}), "first");
    table->MergeData(Rows({"z"}), "second");
    // Five rows take the place of three in the middle of the table, so the row of "second" moves
    // from index 4 to 6. The merge that follows must find it there; with the old position it would
    // overwrite rows of "first".
    table->MergeData(Rows({"1", "2", "3", "4", "5"}), "first");
    EXPECT_EQ(KeysOf(*table), (Keys{"own0", "10", "20", "30", "40", "50", "z0"}));
    table->MergeData(Rows({"y", "x"}), "second");
    EXPECT_EQ(KeysOf(*table), (Keys{"own0", "10", "20", "30", "40", "50", "y0", "x0"}));
}

TEST_F(ConfigTables, AMergedPropertyTakesTheOldOnesPlace) {
    engine::Resources::Mount("Configs/ConfigProperty.json",
                             R"({"rows": [{"Key": "a", "Device": 1}, {"Key": "b", "Device": 1}]})");
    const auto table = ConfigProperty::Instance();
    // The context holds the path of the table as JSON text, hence the quotes inside the raw
    // string.
    EXPECT_EQ(UserContext::Instance().Get("PimLibs.ConfigProperty")->Text(), R"("Configs/ConfigProperty")");

    const auto more = Assets::Make<ConfigProperty>();
    more->rows = {{.Key = "new"}, {.Key = "a", .Device = 0}, {.Key = "b", .Device = 1}};
    const auto batch = Assets::Make<ConfigBatch>();
    batch->mode = BatchMode::Merge;
    batch->configs = {more, Assets::Make<Localization>()};
    batch->Apply();
    // Rows are matched by key alone: "a" for device 0 replaces "a" for device 1 and keeps its
    // place at the front, while the unknown key "new" goes to the end. The index has to follow, as
    // the next check shows.
    EXPECT_EQ(KeysOf(*table), (Keys{"a0", "b1", "new0"}));
    EXPECT_EQ(table->Index_Key.at("a").Device, 0);

    // In this mode the batch's table becomes the instance itself instead of being merged into the
    // old one. The old table lives on through the reference held here and is used again below.
    batch->mode = BatchMode::Singleton;
    batch->Apply();
    EXPECT_EQ(ConfigProperty::Instance(), more);
    EXPECT_EQ(ContextProperty<engine::Ref<ConfigProperty>>().Value(), more);

    // The expected error is announced before the rows are indexed. A key that occurs twice is
    // reported as an error and does not throw.
    game.ExpectError("Duplicated Value b");
    table->SetData(Rows({"b", "b"}));
    table->BuildIndex_Key();
}

TEST_F(ConfigTables, MergedTextsKeepAllRowsOfAKey) {
    const auto texts = Assets::Make<Localization>(), more = Assets::Make<Localization>();
    texts->rows = {{"fire", {"Feuer"}, ""}};
    more->rows = {{"fire", {"Feuer"}, ""}, {"fire", {"Schuss"}, "gun"}};
    // The row that both tables share, with the same key and context, is not doubled, so the group
    // has two rows and not three. The context "gun" tells them apart.
    texts->Merge(*more);
    EXPECT_EQ(texts->Group_Key.at("fire").size(), 2u);
    EXPECT_EQ(texts->Find("fire", "gun")->Values.front(), "Schuss");
    EXPECT_EQ(texts->Query([](const LocalizationData& row) { return row.Context.empty(); }).size(), 1u);
}

TEST_F(ConfigTables, ATestOfVariantsForALaterVersionDoesNotApply) {
    // Builds the JSON of a test that concerns the config "Shop" alone, which is why "Guns" has no
    // variants below.
    const auto describe = [](const std::string& version, const std::string& variant) {
        return R"({"Version": ")" + version + R"(", "Info": [{"System": "FireBase", "Variants": [")" +
               variant + R"("], "Configs": ["Shop"]}]})";
    };
    engine::Resources::Mount("ABTestingInfo.json", describe("1.0.0", "built in"));
    using Variants = std::vector<std::string>;
    EXPECT_EQ(BaseConfig::GetABTestingVariants("Shop"), Variants{"built in"});
    EXPECT_FALSE(BaseConfig::IsABTestingConfig("Guns"));
    EXPECT_EQ(BaseConfig::GetABTestingVariants("Guns"), Variants{});

    const auto bundles = game.Add<Delivery::BundleSystem>();
    // The file in the bundle replaces the built-in 1.0.0 only if its version is not beyond the
    // running program's: 999.0.0 is passed over, 1.0.1 is taken.
    const std::pair<const char*, const char*> cases[] = {{"999.0.0", "built in"}, {"1.0.1", "bundle"}};
    for (const auto& [version, variant] : cases) {
        bundles->GetBundle("configs")->Value = engine::ContentBundle::Open(
            "configs", engine::ContentBundle::Pack({{"ABTestingInfo.json", describe(version, "bundle")}}));
        // The test info is kept once it has been read, so without this call the second turn would
        // still answer from the first.
        BaseConfig::NeedToReloadConfig();
        EXPECT_EQ(BaseConfig::GetABTestingVariants("Shop"), Variants{variant}) << version;
        bundles->GetBundle("configs")->Value->Unload(false);
    }
    // The bundle is already unloaded here, yet the info read from it in the last turn is still
    // held.
    EXPECT_EQ(BaseConfig::ABTestingInfo()->ToString(),
              "ABTesting Info v1.0.1:\n---\n+ System: FireBase\n+ DecisionPoint: \n+ Parameter: \n"
              "+ Variants: [bundle]\n+ Configs: [Shop]\n+ Applied: []");
}

// ---- Imported files

struct ImportedFiles : ConfigTables {
    // Writing to the same name again replaces the file, so a loop can reuse one name with a new
    // query for each text.
    CvsQuery Write(const std::string& name, const std::string& text) {
        engine::WriteFile(folder.Path() + "/" + name, text);
        return CvsQuery(folder.Path() + "/" + name);
    }
    engine::TemporaryFolder folder;
};

TEST_F(ImportedFiles, TellWhatTheyAre) {
    // The title line holds a name and then either a version or "Child" with a parent. "2.1" lacks
    // a part and counts as 1.0.0, and a blank parent falls back to the file's own title. Of the
    // endings after "__", "B" names a variant, but "Bx" and "1" do not.
    const struct {
        std::string file, title;
        std::int64_t version;
        std::string parent, variant;
    } cases[] = {{"Shop.txt", "Weapons\t2.1.0", 2001000, "Weapons", ""},
                 {"Shop__B.txt", "Weapons\t2.1", 1000000, "Weapons", "B"},
                 {"Shop__Bx.txt", "ShopExtra\tChild\tShop", 1000000, "Shop", ""},
                 {"Shop__1.txt", "ShopExtra\tChild\t ", 1000000, "ShopExtra", ""}};
    for (const auto& [file, title, version, parent, variant] : cases) {
        const CvsQuery query =
            Write(file, "// one\n// two\r\n" + title + "\r\nId\tKind\r\nint|key\t\r\n7\tx\n");
        EXPECT_TRUE(query.IsValid()) << title;
        EXPECT_EQ(query.StartLine(), 5);
        EXPECT_EQ(query.Version(), version) << title;
        EXPECT_EQ(query.Parent(), parent) << title;
        EXPECT_EQ(query.IsChild(), title.find("Child") != title.npos);
        EXPECT_EQ(query.Variant(), variant) << file;
        EXPECT_EQ(query.Headers()[0].Type + query.Headers()[0].Extra + query.Headers()[1].Type,
                  "intkeystring");
    }
}

TEST_F(ImportedFiles, FillRecordsByTheNamesOfTheirColumns) {
    // The line of types is empty but for its eight tabs, which make nine columns to match the
    // names. The values are still converted, because the type of the field decides. The column
    // "unknown" has no field and is passed over.
    CvsQuery query = Write("Rows.txt",
                           "Rows\nId\tunknown\tLevels\tIsHeavy\tPrice\tDamage\tPlace\tMode\tOthers\n"
                           "\t\t\t\t\t\t\t\t\n"
                           "a\t?\t1|2;;x;3\tTRUE\t99999999999999999999\t12\tHere;4\tMerge\tThere;Nowhere\n"
                           "a\t?\t\t\t\t13\t\t\t\n"
                           "b\t?\t\tfalse\t1e3\tmany\t\tSingleton\t");
    const auto rows = query.DeserializeRows<ImportedRow>();
    // Three lines of data make two rows: the second "a", with its Damage of 13, is dropped.
    ASSERT_EQ(rows.size(), 2u) << "the first row of a key counts";
    // Both "|" and ";" separate numbers. The empty part and the "x" between 2 and 3 leave a single
    // 0 together.
    EXPECT_EQ(rows[0].Levels, (std::vector<int>{1, 2, 0, 3})) << "what is no number takes no other along";
    // "Nowhere" is no index for "There", so it begins an entry of its own, whereas the 4 in
    // "Here;4" becomes the index of "Here".
    ASSERT_EQ(rows[0].Others.size(), 2u);
    EXPECT_EQ(rows[0].Others[0].Name + rows[0].Others[1].Name, "ThereNowhere");
    EXPECT_TRUE(rows[0].IsHeavy);
    // Twenty digits are too many for a 64-bit integer, so the price must not pass through one.
    EXPECT_EQ(rows[0].Price.ToString(), "99999999999999999999");
    EXPECT_EQ(rows[0].Damage, 12);
    EXPECT_EQ(rows[0].Place.Name + std::to_string(rows[0].Place.Index), "Here4");
    EXPECT_EQ(rows[0].Mode, BatchMode::Merge);
    EXPECT_TRUE(rows[1].Levels.empty());
    EXPECT_EQ(rows[1].Price, 1000);
    EXPECT_EQ(rows[1].Damage, 7) << "what is no number leaves the field as it was";
}

TEST_F(ImportedFiles, OfAnotherFormHaveNoRowsToRead) {
    // The texts stop short at successive points: nothing, a comment, a title, names without types.
    // The last has two names but one type, and such a mismatch makes the whole file invalid.
    for (const char* text : {"", "// only this", "Title", "Title\nId\n", "Title\nId\tKind\nint\n1\n"}) {
        const CvsQuery query = Write("Wrong.txt", text);
        EXPECT_FALSE(query.IsValid()) << text;
        EXPECT_TRUE(query.Headers().empty()) << text;
    }
    // A file that does not exist gives an invalid query, not an exception.
    EXPECT_FALSE(CvsQuery(folder.Path() + "/missing.txt").IsValid());
}

}  // namespace
}  // namespace PimLibs
