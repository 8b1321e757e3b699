/*
 * Checks where a table's text is taken from when it is loaded into a slot: a bundle, the variant
 * of a campaign the player is in, or a developer's own text in the settings. LoadDataConfig takes
 * paths and looks through the bundles, LoadConfigDirect takes one bundle and a name. Both read the
 * player's group from the user data and may write it back when the variant isn't there. The
 * fixture therefore ships a base table and announces the campaign before a test chooses the group.
 */
#include "config/config_loader.h"

#include <gmock/gmock.h>

#include "config/config_data_table.h"
#include "engine/core/error.h"
#include "engine/data/settings_store.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "services/analytics/ab_test_info.h"
#include "services/analytics/ab_test_manager.h"

namespace {

using Orvale::ABTestManager, Orvale::BundleUtil, Orvale::DSystem;
using VAzaveziru::ConfigLoader, VAzaveziru::ConfigSlot;

struct Toy {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
};
DESCRIBE(Toy, id, name)

class ConfigToy : public VAzaveziru::GConfigDataTable<Toy> {
    // NameInSlot searches by this index, and without it the lookup would throw.
    void OnDataLoaded() override { RebuildIndexField("id"); }
};
CONFIG_TABLE(ConfigToy)

BundleUtil::Bundle BundleOf(engine::ContentBundle::BytesByName texts) {
    // The bundle's name shows up in messages as the first part of the file, as in
    // "Test.qzobj/ConfigToy:2".
    return std::make_shared<engine::ContentBundle>("Test.qzobj", std::move(texts));
}

// "none" stands for a missing row, so that tests can compare plain text and need no check for
// null.
std::string NameInSlot(ConfigSlot<ConfigToy>& slot, int id = 1) {
    const Toy* toy = slot()->FindRecordByIndex("id", id);
    return toy ? toy->name : "none";
}

// A player of campaign 14, which varies the table "ConfigToy".
class ToyCampaign : public testing::Test {
protected:
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    ConfigSlot<ConfigToy> slot;

    void SetUp() override {
        BundleUtil::binaryController() = BundleOf({{"ConfigToy", "id\tname\n1\tbase\n"}});
        auto campaigns = engine::Assets::Make<Orvale::ABTestInfoData>();
        // A campaign lists, for the slot "_configToy", the names of the tables it varies. Tables
        // not listed are loaded without regard to the player's group.
        campaigns->ABTests = {
            {.Campaign = Orvale::ABTEST_CAMPAIGN::RVRemoveIV, .Configs = {{"_configToy", {"ConfigToy"}}}}};
        ABTestManager::SetABTestData(campaigns);
    }

    std::string Variant() { return system->userData->abTestUserData.at(14); }
    // Only the last part of a path is the name looked up in the bundles.
    void Load(std::vector<std::string> paths = {"Config/Test/ConfigToy"}) {
        ConfigLoader::LoadDataConfig(slot, std::move(paths));
    }
};

TEST_F(ToyCampaign, PlayersOfAVariantGetItsTable) {
    system->userData->abTestUserData[14] = "B";
    // The variant's table is called by the base name, two underscores and the group:
    // "ConfigToy__B".
    BundleUtil::abBundles2024() = BundleOf({{"ConfigToy__B", "id\tname\n1\tvariant\n"}});
    Load();
    EXPECT_EQ(NameInSlot(slot), "variant");
    EXPECT_EQ(Variant(), "B");
}

// When no table exists for the group, the error is logged once, the base table is loaded, and the
// player leaves the campaign for good: the group becomes "no_ab_test" and is saved in the
// settings. Groups that look like paths end the same way as "B".
TEST_F(ToyCampaign, AMissingVariantEndsInTheTableOfEverybody) {
    for (const std::string variant : {"B", "../../../etc/passwd", "/etc/passwd", "..\\secret"}) {
        // Empties the slot, which otherwise still holds the table of the turn before.
        slot.Drop();
        system->userData->abTestUserData[14] = variant;
        game.ExpectError("--> load config: ConfigToy Error = Asset data is invalid");
        Load();
        EXPECT_EQ(NameInSlot(slot), "base");
        EXPECT_EQ(Variant(), "no_ab_test");
        EXPECT_EQ(engine::SettingsStore::GetText("abTestUserData"), "14|no_ab_test|");
    }
}

// Both files go into one table. ConfigMore comes last and is not in the campaign, so ConfigToy is
// taken from its base too. The missing ConfigToy__B is not even looked for, and the player stays
// in group "B".
TEST_F(ToyCampaign, TheLastPathDecidesForAll) {
    system->userData->abTestUserData[14] = "B";
    BundleUtil::binaryController() =
        BundleOf({{"ConfigToy", "id\tname\n1\tbase\n"}, {"ConfigMore", "id\tname\n2\tmore\n"}});
    Load({"Config/Test/ConfigToy", "Config/Test/ConfigMore"});
    EXPECT_EQ(NameInSlot(slot), "base");
    EXPECT_EQ(NameInSlot(slot, 2), "more");
    EXPECT_EQ(Variant(), "B");
}

TEST_F(ToyCampaign, DirectLoadsReplaceTheTableAndLeaveTheCampaign) {
    const auto bundle =
        BundleOf({{"ConfigToy", "id\tname\n1\tbase\n"}, {"ConfigToy__B", "id\tname\n1\tvariant\n"}});
    system->userData->abTestUserData[14] = "B";
    ConfigLoader::LoadConfigDirect(slot, *bundle, "ConfigToy");
    EXPECT_EQ(NameInSlot(slot), "variant");
    // The bundle has no table of this name, so the slot keeps what it had.
    ConfigLoader::LoadConfigDirect(slot, *bundle, "ConfigOther");
    EXPECT_EQ(NameInSlot(slot), "variant");
    // There is no "ConfigToy__base", so the base table is used and the player leaves the campaign.
    system->userData->abTestUserData[14] = "base";
    ConfigLoader::LoadConfigDirect(slot, *bundle, "ConfigToy");
    EXPECT_EQ(NameInSlot(slot), "base");
    EXPECT_EQ(Variant(), "no_ab_test");
}

// The only row is broken, so reading throws. The slot must not change before a new table has been
// read in full, or the game would be left without the old one.
TEST(ConfigLoader, ABrokenDownloadLeavesTheTableInItsSlot) {
    engine::test::Game game;
    ConfigSlot<ConfigToy> slot;
    ConfigLoader::LoadConfigDirect(slot, *BundleOf({{"ConfigToy", "id\tname\n1\tball\n"}}), "ConfigToy");
    const auto broken = BundleOf({{"ConfigToy", "id\tname\nx\tkite\n"}});
    EXPECT_THROW(ConfigLoader::LoadConfigDirect(slot, *broken, "ConfigToy"), engine::Error);
    EXPECT_EQ(NameInSlot(slot), "ball");
}

// With a good row beside it, the broken one is just logged. The message gives bundle, table, line
// and column.
TEST(ConfigLoader, ABrokenRowIsOneErrorAndTheOthersAreThere) {
    engine::test::Game game;
    BundleUtil::firstBundle() = BundleOf({{"ConfigToy", "id\tname\nx\tkite\n1\tball\n"}});
    ConfigSlot<ConfigToy> slot;
    game.ExpectError("Test.qzobj/ConfigToy:2: column 1 (id): \"x\" is not a valid integer; this row is left out");
    ConfigLoader::LoadDataConfig(slot, {"Config/Test/ConfigToy"});
    EXPECT_EQ(NameInSlot(slot), "ball");
}

TEST(ConfigLoader, DevelopersCanOverrideATable) {
    engine::test::Game game;
    BundleUtil::firstBundle() = BundleOf({{"ConfigToy", "id\tname\n1\tball\n"}});
    // The key holds the table's name in small letters with ".txt" added. This text wins over the
    // bundle's.
    engine::SettingsStore::SetText("config variant: configtoy.txt", "id\tname\n1\tmine\n");
    ConfigSlot<ConfigToy> slot;
    ConfigLoader::LoadDataConfig(slot, {"Config/Test/ConfigToy"});
    EXPECT_EQ(NameInSlot(slot), "mine");
}

TEST(ConfigLoader, KnowsTheNamesOfMembers) { EXPECT_EQ(ConfigLoader::GetMemberName(&Toy::name), "name"); }

}  // namespace
