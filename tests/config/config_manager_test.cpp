/*
 * Checks which table the ConfigManager hands out, and when it loads, keeps, drops or reloads it. A
 * table stays in its slot after the first request, so the tests compare addresses to tell a kept
 * table from a new one. Some requests also depend on the state of the game, such as the event, the
 * mission type or the player's version and pass. The tests put texts into bundles first, then set
 * that state and ask for the table.
 */
#include "config/config_manager.h"

#include "config/tables/battles/config_level_design_position.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/loading/config_after_loading.h"
#include "config/tables/loading/config_before_loading.h"
#include "config/tables/loading/config_boss_loading.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/bundle_util.h"
#include "table_rows.h"

namespace {

using namespace Orvale;
using Orvale::test::TableText;

// The manager is a single shared object, and the game is declared before it so that it exists when
// the manager is first asked for.
class Registry : public testing::Test {
protected:
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();

    // Puts a new bundle in place of the old one, so texts shipped earlier can no longer be read.
    // Tests use this to show that a table comes from memory.
    static void Ship(BundleUtil::Bundle& bundle, engine::ContentBundle::BytesByName texts) {
        bundle = std::make_shared<engine::ContentBundle>("Test.qzobj", std::move(texts));
    }
};

// Slots are dropped by the exact name of their field, with the underscore and the same case. Other
// names are passed over without an error.
TEST_F(Registry, KeepsATableUntilItsSlotIsNamed) {
    const auto* first = tables.configCurrency();
    tables.UnLoadConfigsInList({"configCurrency", "_configcurrency", "nothing"});
    EXPECT_EQ(tables.configCurrency(), first);
    tables.UnLoadConfigsInList({"_configCurrency"});
    EXPECT_NE(tables.configCurrency(), first);
}

TEST_F(Registry, DropsWhatTheFirstBundleHasNewer) {
    const auto* first = tables.configSkinForSale();
    // A table is dropped only if the first bundle has one of its name; a newer ConfigWeapon leaves
    // the skins alone.
    Ship(BundleUtil::firstBundle(), {{"ConfigWeapon_4.92", "header\n"}});
    tables.UnloadConfigList();
    EXPECT_EQ(tables.configSkinForSale(), first);
    Ship(BundleUtil::firstBundle(), {{"ConfigSkinForSale", "header\n"}});
    tables.UnloadConfigList();
    EXPECT_NE(tables.configSkinForSale(), first);
}

// Each mission has its own file, "LD_" and the number in five digits, but all of them are added to
// one table, so the pointer stays the same whichever mission was asked for.
TEST_F(Registry, AddsTheFilesOfMissionsToOneTable) {
    const auto rows = [](std::string_view row) {
        return TableText<ConfigMissionRecord>("ID Mission Wave IDZombie", {row});
    };
    Ship(BundleUtil::binaryController(), {{"LD_00012", rows("1 12 1 1")}, {"LD_00007", rows("1 7 1 1")}});
    ConfigMission* all = tables.GetConfigMission(2, 12);
    EXPECT_EQ(tables.GetConfigMission(2, 7), all);

    // From here on only mission 8 can be read. Mission 12 must come from the rows already there.
    Ship(BundleUtil::binaryController(), {{"LD_00008", rows("1 8 1 1")}});
    EXPECT_EQ(tables.GetConfigMission(2, 12), all);  // reads nothing again
    // Asked twice, because a failed mission must not be remembered as loaded: the second request
    // has to throw too.
    for (int i = 0; i < 2; ++i) EXPECT_THROW(tables.GetConfigMission(2, 9), engine::Error);
    tables.GetConfigMission(2, 8);
    // One row each shows that no file was added twice and that the failures in between lost
    // nothing. All the rows have ID 1, so it is the mission that tells them apart.
    for (const int mission : {12, 7, 8}) EXPECT_EQ(all->GetConfigByMission(mission).size(), 1u) << mission;

    // Only version 2 is split into files. Version 1 has the V2 table, and numbers outside 1 and 2
    // fall back to configMission.
    EXPECT_EQ(tables.GetConfigMission(1, 12), tables.configMissionV2());
    for (const int version : {0, 3}) EXPECT_EQ(tables.GetConfigMission(version, 12), tables.configMission());
}

// Both files use ID 1. The rows of mission 5 are loaded first and stay in front, so a lookup by ID
// finds them even right after mission 7 was requested. Callers can't rely on the ID alone once
// several missions are loaded.
TEST_F(Registry, FindsSpawnPointsOfTheMissionThatCameFirst) {
    const auto rows = [](std::string_view row) {
        return TableText<ConfigLevelDesignPositionRecord>("ID Mission", {row});
    };
    Ship(BundleUtil::binaryController(), {{"LP_00005", rows("1 5")}, {"LP_00007", rows("1 7")}});
    tables.GetConfigLevelDesignPosition(5);
    EXPECT_EQ(tables.GetConfigLevelDesignPosition(7)->GetConfigById(1)->Mission, 5);
}

// During the event these getters return null, and callers have to be ready for that. The state is
// looked at on each call, so the tables are back as soon as it changes.
TEST_F(Registry, LeavesTheEventsOwnTablesToTheEvent) {
    const auto event = game.Add<EventShortTimeController>();
    event->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    EXPECT_FALSE(tables.configItem());
    EXPECT_FALSE(tables.configBattle());
    EXPECT_FALSE(tables.configMissionV2());
    EXPECT_FALSE(tables.ConfigCard());
    EXPECT_FALSE(tables.ConfigBoxDetail());
    EXPECT_FALSE(tables.ConfigBoxBaseStats());
    event->CurMyState = EventShortTimeController::MyState::None;
    EXPECT_EQ(tables.configItem(), tables.base_configItem());
    EXPECT_TRUE(tables.configBattle());
    EXPECT_TRUE(tables.configMissionV2());
}

// The id in each table tells which file it came from: 1 Normal, 2 Pylon, 3 EST, 4 FarmMode, 5
// RaidBoss.
TEST_F(Registry, ShowsScreensByTheTypeOfTheMission) {
    const auto before = [](std::string_view id) {
        return TableText<ConfigBeforeLoadingRecord>("BattleInfoID", {id});
    };
    const auto after = [](std::string_view id) {
        return TableText<ConfigAfterLoadingRecord>("BattleInfoID", {id});
    };
    const auto boss = [](std::string_view id) {
        return TableText<ConfigBossLoadingRecord>("battleInfoId skillNumbers", {std::string(id) + " 1;2"});
    };
    Ship(BundleUtil::binaryController(), {{"ConfigBeforeLoadingNormal", before("1")},
                                          {"ConfigBeforeLoadingPylon", before("2")},
                                          {"ConfigBeforeLoadingEST", before("3")},
                                          {"ConfigBeforeLoadingFarmMode", before("4")},
                                          {"ConfigAfterLoadingNormal", after("1")},
                                          {"ConfigAfterLoadingPylon", after("2")},
                                          {"ConfigAfterLoadingEST", after("3")},
                                          {"ConfigBossLoading", boss("1")},
                                          {"ConfigBossLoadingPylon", boss("2")},
                                          {"ConfigBossLoadingEST", boss("3")},
                                          {"ConfigBossLoadingRaidBoss", boss("5")}});
    const auto system = game.Add<DSystem>();
    // Types without a file of their own use the Normal one: FarmMode has only its own screen
    // before the battle, RaidBoss_QZ2 only its own boss screen. Extreme uses the Pylon files.
    const struct {
        MissionType type;
        int before, after, boss;
    } cases[] = {{MissionType::Normal, 1, 1, 1},
                 {MissionType::Extreme, 2, 2, 2},
                 {MissionType::EventShortTime, 3, 3, 3},
                 {MissionType::FarmMode, 4, 1, 1},
                 {MissionType::RaidBoss_QZ2, 1, 1, 5}};
    // Inside the loop, before, after and boss are the expected ids and hide the functions of the
    // same names above.
    for (const auto& [type, before, after, boss] : cases) {
        system->SetMissiontype(type);
        EXPECT_EQ(tables.ConfigBeforeLoading()->records[0]->BattleInfoID, before) << engine::ToText(type);
        EXPECT_EQ(tables.ConfigAfterLoading()->records[0]->BattleInfoID, after) << engine::ToText(type);
        EXPECT_EQ(tables.configBossLoading()->records[0]->battleInfoId, boss) << engine::ToText(type);
    }
    // A list in a cell is separated by semicolons: "1;2" becomes 1 and 2.
    EXPECT_EQ(tables.ConfigBossLoadingBase()->records[0]->SkillNumbers, (std::vector{1, 2}));
}

// The older tables have id 1 and the current ones id 2, so the first record tells which was
// chosen.
TEST_F(Registry, PlayersOfOldVersionsKeepTheirPasses) {
    const auto tier = [](std::string_view id) { return TableText<ConfigRaidPassRecord>("ID", {id}); };
    const auto skin = [](std::string_view id) { return TableText<QuestPassGunSkinRecord>("id", {id}); };
    Ship(BundleUtil::binaryController(), {{"ConfigQuestPass", tier("2")},
                                          {"ConfigQuestPass_before_1.24", tier("1")},
                                          {"ConfigQuestPassGunSkin", skin("2")},
                                          {"ConfigQuestPassGunSkin_before_1.34.4", skin("1")}});
    auto& user = *game.Add<DSystem>()->userData;
    // A reference to the live data, so the changes in the loop are seen by the next request.
    UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    const struct {
        int version, season, tier, table;
    } cases[] = {{62, 1, 2, 1}, {62, 1, 1, 2}, {62, 2, 2, 2}, {63, 1, 2, 2}, {62, 1, 3, 1}};
    // The old pass needs all three conditions: a version up to 62, season 1 and a tier above 1.
    // Changing any one of them leads to the current table. The choice is made again on each call,
    // with no unloading in between.
    for (const auto& [version, season, tier, table] : cases) {
        user.newUserVersion = version;
        pass.seasonId = season;
        pass.passTier = tier;
        EXPECT_EQ(tables.configQuestPass()->records[0]->ID, table) << version << season << tier;
    }

    // Here the limit lies between 72 and 73. Unlike the pass, the skins share one slot, so the
    // first choice stays until the slot is dropped, even if the version changes.
    user.newUserVersion = 72;
    EXPECT_EQ(tables.configQuestPassGunSkin()->records[0]->id, 1);
    user.newUserVersion = 73;
    EXPECT_EQ(tables.configQuestPassGunSkin()->records[0]->id, 1);  // chosen once
    tables.UnLoadConfigsInList({"_configQuestPassGunSkin"});
    EXPECT_EQ(tables.configQuestPassGunSkin()->records[0]->id, 2);
}

// The reset loads tables again by itself. The test looks into the slots with Get and doesn't call
// configBattle a second time, so it sees what the reset left there.
TEST_F(Registry, ReadsTheTablesOfLevelDesignAgain) {
    const auto* battles = tables.configBattle();
    tables.ResetConfigForLevelDesign();
    EXPECT_TRUE(tables._configBattle.Get());
    EXPECT_NE(tables._configBattle.Get(), battles);
    // Nobody has asked for this table in the test; the reset has filled its slot as well.
    EXPECT_TRUE(tables.base_configItem.Get());
}

}  // namespace
