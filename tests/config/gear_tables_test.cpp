/*
 * Checks the gear, drone, module and mission tables, above all what they answer when the wanted
 * row is not written. Armour and drone tables derive such a row by adding steps to their highest
 * written level and then keep it; other lookups fall back to a default, first or last row, or to a
 * marker such as null or -1. Lookups that need a second table, the user's money or the user's rank
 * read them from shared objects, so those tests create a Game and set that state before asking.
 */
#include <gmock/gmock.h>

#include <limits>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "config/tables/cards/config_loot_box.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_equipment.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/progress/config_rank_up.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "table_rows.h"
#include "terms/equipment_type_new.h"
#include "unused/config/tables/gear/config_tech.h"
#include "unused/config/tables/guns/config_legacy_collection.h"

namespace {

using namespace Orvale;
using engine::Error;
using test::Fill, test::TableText;
using testing::ElementsAre, testing::IsEmpty;

// Serves both as the ceiling at which derived prices stop and as an extreme level to ask for.
constexpr int kHighest = std::numeric_limits<int>::max();

// ---- Gloves

TEST(Gloves, TellWhatTheyDo) {
    engine::test::Game game;
    // The details below name their texts by these ids, so the strings must be in place before
    // GetDetailString runs.
    Fill<ResourceStringRecord>(ConfigManager::instance()->ConfigResourceString, "id Val",
                               {"1 Hits", "2 Aim"});
    // A detail is colour:text id:bonus code, and semicolons part the details, one line each. DB
    // shows damageBonus 0.15 as +15%, AR accuracyRateBonus 0.025 as +2.5%, CE clipSizeExt and FT
    // freezeTime. An empty part is skipped without a blank line, and an unknown code leaves the
    // bare text. A part with four fields adds nothing, though the line break before it stays.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"FF0000:1", "[FF0000]Hits[-]"},
        {"FF0000:1:DB;00FF00:2:AR", "[FF0000]Hits +15%[-]\n[00FF00]Aim +2.5%[-]"},
        {"FF0000:1:CE;;00FF00:2:FT", "[FF0000]Hits +6[-]\n[00FF00]Aim +3s[-]"},
        {"FF0000:1:XX;00FF00:2:AR:4", "[FF0000]Hits[-]\n"},
    };
    for (const auto& [details, text] : cases) {
        const HandSkinRecord gloves{.detailID = details,
                                    .clipSizeExt = 6,
                                    .accuracyRateBonus = 0.025f,
                                    .freezeTime = 3,
                                    .damageBonus = 0.15};
        EXPECT_EQ(gloves.GetDetailString(), text) << details;
    }
}

TEST(Gloves, AddToTheGun) {
    engine::test::Game game;
    ConfigHandSkin& gloves = *ConfigManager::instance()->configHandSkin();
    EXPECT_EQ(gloves.GetDamage(3, 100), 0);  // there are none
    EXPECT_EQ(gloves.GetGlovesNameResourceId(3), -1);

    // Hand 3 has index 1 twice, and the later row, with fire rate bonus 9, replaces the earlier
    // one.
    gloves.LoadFromString(TableText<HandSkinRecord>("handID index fireRateBonus damageBonus",
                                                    {"3 0 0.5 0.2", "3 1 0 0", "4 0 0 0", "3 1 9 0"}));
    // Both bonuses come from the row with index 0 and are applied to the gun's value: 100 * 0.2 =
    // 20, and 125 * 0.5 = 62.5, cut to 62.
    EXPECT_EQ(gloves.GetDamage(3, 100), 20);
    EXPECT_EQ(gloves.GetFireRate(3, 125), 62);
    EXPECT_EQ(gloves.GetIDDicSkinRecords(3).at(1)->fireRateBonus, 9);
    // Positions count from 0 and both ends are included, so start 1 with delta 1 gives two rows.
    // Start 4 is past the last of the four rows, and a range whose start lies after its end is
    // empty.
    EXPECT_EQ(gloves.GetRangeBaseOnDelta(1, 1).size(), 2u);
    EXPECT_THAT(gloves.GetRangeBaseOnDelta(4, 0), IsEmpty());
    EXPECT_THAT(gloves.GetRanges(2, 1), IsEmpty());
}

// ---- Armour

class Armour : public testing::Test {
protected:
    // Members are built in the order of declaration, so the game exists before tables asks for the
    // ConfigManager instance, and it is destroyed after the members below it.
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    const ConfigPlayerArmorRecord vest{.armor = 50};

    // Loads the rows into the shared manager, where both the vest and the tests look them up; a
    // bad set of levels makes this throw.
    void SetLevels(std::initializer_list<std::string_view> rows) {
        Fill<ConfigUpgradeArmorRecord>(tables.configUpgradeArmor, "level valueArmor priceType price", rows);
    }
};

TEST_F(Armour, GrowsBeyondTheWrittenLevels) {
    // Row 0 is no level but the step for each level past the last one. Level 5 is two steps beyond
    // 3: armour 30 + 2 * 5 = 40, price 90 + 2 * 100 = 290.
    SetLevels({"1 10 0 50", "0 5 0 100", "2 20 0 70", "3 30 0 90"});
    ConfigUpgradeArmor& levels = *tables.configUpgradeArmor();
    const struct {
        int level;
        float armor;
        // The two huge levels would cost about 3 and 5 billion, so the price stops at the largest
        // int. Wrapped to 32 bits the first would turn negative but the second positive, so
        // looking for a negative sum would not be enough. The armour values are rounded to what a
        // float can hold.
        int price;
    } cases[] = {
        {2, 20, 70}, {5, 40, 290}, {30'000'003, 150'000'032, kHighest}, {50'000'003, 250'000'032, kHighest}};
    for (const auto& [level, armor, price] : cases) {
        const auto* upgrade = levels.GetConfig(level);
        EXPECT_EQ(upgrade->level, level);
        EXPECT_FLOAT_EQ(upgrade->valueArmor, armor) << level;
        EXPECT_EQ(upgrade->price, price) << level;
        // Asking again gives the same pointer, so a derived row is stored and not built anew.
        EXPECT_EQ(levels.GetConfig(level), upgrade);
    }

    // Without a row 0 there is no step, and level 9 repeats the price of the last row.
    SetLevels({"1 10 0 50", "2 20 0 70"});
    EXPECT_EQ(tables.configUpgradeArmor()->GetConfig(9)->price, 70);
    // Levels must follow each other without a gap. After the throw the table answers from the new
    // rows: level 3 is written there, while level 4 would have to be derived and throws.
    EXPECT_THROW(SetLevels({"1 10 0 50", "3 20 0 70"}), Error);
    EXPECT_EQ(tables.configUpgradeArmor()->GetConfig(3)->price, 70);
    EXPECT_THROW(tables.configUpgradeArmor()->GetConfig(4), Error);
}

TEST_F(Armour, IsRepairedForGold) {
    SetLevels({"0 10 0 0", "1 0 0 0", "2 10 0 0"});
    // The level's armour is added to the vest's own: 50 + 10 = 60. Level 0 adds nothing, although
    // row 0 holds 10.
    EXPECT_EQ(vest.GetTotalArmor(2), 60);
    EXPECT_EQ(vest.GetTotalArmor(0), 50);  // as it is when it is new
    // With 57.5 of 60 left, 2.5 points are missing and cost 125, here 50 gold a point. Durability
    // is the share left, 15 / 60 = 0.25, and a vest with no armour at all counts as whole, which
    // avoids dividing by zero.
    EXPECT_EQ(vest.GoldRepair(57.5, 2), 125);
    EXPECT_EQ(vest.GetRemainDurability(15, 2), 0.25);
    EXPECT_EQ(ConfigPlayerArmorRecord{}.GetRemainDurability(0, 1), 1);
}

TEST_F(Armour, IsUpgradedByWhoCanPay) {
    // Price type 0 is paid from GameMoney and 1 from payMoney. Type 2 can't be bought by either,
    // even at price 0.
    SetLevels({"1 0 0 100", "2 0 1 10", "3 0 2 0"});
    auto& user = *game.Add<DSystem>()->userData;
    const struct {
        int cash, gold, level;
        bool canUpgrade;
    } cases[] = {{100, 0, 1, true},  {99, 50, 1, false},   {0, 10, 2, true},
                 {500, 9, 2, false}, {500, 500, 3, false}, {500, 500, kHighest, false}};
    for (const auto& [cash, gold, level, canUpgrade] : cases) {
        user.GameMoney() = cash;
        user.payMoney = gold;
        EXPECT_EQ(vest.CanUpgrade(level), canUpgrade) << cash << " " << gold << " " << level;
        // CanUpgrade just asks; it must leave both balances as they were.
        EXPECT_EQ(user.GameMoney(), cash);
        EXPECT_EQ(user.payMoney, gold);
    }
}

// ---- Drones

TEST(Drones, GrowBeyondTheWrittenLevels) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    // These rows hold the change per level for a drone, not a level of their own.
    Fill<UpgradeDroneLoopInfiRecord>(tables.configUpgradeDroneLoopInfi,
                                     "idItem price normalPart specialPart damage delayTime deployTime",
                                     {"2 100 2 1 5 -1 1", "4 0 0 0 0 0 0"});
    Fill<UpgradeDroneRecord>(
        tables.configUpgradeDrone, "idItem level price normalPart specialPart damage delayTime deployTime",
        {"2 1 10 1 1 1 20 5", "2 5 1000 20 10 50 7 10", "3 1 10 1 1 1 1 1", "4 1 0 0 0 -50 20 12"});
    ConfigUpgradeDrone& drones = *tables.configUpgradeDrone();
    // Unwritten levels are counted from the highest written one, 5, in both directions: level 4
    // costs 1000 - 100 = 900 although level 1 is written too, and level 6 costs 1100. The delay
    // falls by 1 a level but stops at 5: level 8 would reach 7 - 3 = 4. The price stops at the
    // largest int.
    const struct {
        int level, price, normal, special;
        float damage, delay, deploy;
    } cases[] = {{1, 10, 1, 1, 1, 20, 5},
                 {4, 900, 18, 9, 45, 8, 9},
                 {6, 1100, 22, 11, 55, 6, 11},
                 {8, 1300, 26, 13, 65, 5, 13},
                 {50'000'005, kHighest, 100'000'020, 50'000'010, 250'000'048, 5, 50'000'012}};
    for (const auto& [level, price, normal, special, damage, delay, deploy] : cases) {
        SCOPED_TRACE(level);
        const auto* drone = drones.GetConfigByIdLevel(2, level);
        EXPECT_EQ(drone->level, level);
        EXPECT_EQ(drone->price, price);
        EXPECT_EQ(drone->normalPart, normal);
        EXPECT_EQ(drone->specialPart, special);
        EXPECT_FLOAT_EQ(drone->damage, damage);
        EXPECT_EQ(drone->delayTime, delay);
        EXPECT_FLOAT_EQ(drone->deployTime, deploy);
        EXPECT_EQ(drones.GetConfigByIdLevel(2, level), drone);
    }
    EXPECT_EQ(drones.GetConfigByIdLevel(4, 30)->damage, -50) << "half of the gun's damage at each level";
    EXPECT_TRUE(drones.GetConfigByIdLevel(3, 1));
    // Drone 3 has no step row, so its level 2 can't be derived; the other ids have no rows. 258 is
    // 256 + 2 and would hit drone 2 if ids were cut to eight bits.
    for (const auto& [drone, level] : {std::pair(3, 2), {5, 1}, {0, 1}, {-1, 1}, {258, 6}})
        EXPECT_EQ(drones.GetConfigByIdLevel(drone, level), nullptr) << drone << " " << level;
}

TEST(Drones, HaveSkinsBesideTheirOwnLook) {
    ConfigDroneSkin table;
    table.LoadFromString(
        TableText<DroneSkinRecord>("picName index nameID", {"Bee 0 1", "Bee 1 2", "Wasp 1 3", "Bee 1 4"}));
    // Index 0 is the drone's own look and is left out here, though its name can still be asked
    // for. Of the two rows for index 1 the later one counts.
    const auto skins = table.GetSkinRecords("Bee");
    EXPECT_EQ(skins.size(), 1u);
    EXPECT_EQ(skins.at(1)->nameID, 4);
    EXPECT_EQ(table.GetSkinNameResourceId("Bee", 0), 1);
    EXPECT_EQ(table.GetSkinNameResourceId("Bee", 2), -1);
}

// ---- What enemies carry, and boxes

TEST(Equipment, IsNamedByItsKind) {
    EquipmentItemNew item{.strEquipmentTypeNew = "helmet"};
    item.ParseData();
    EXPECT_EQ(item.EquipmentTypeNew, EquipmentTypeNew::Helmet);
    item.strEquipmentTypeNew = "Hat";
    EXPECT_THROW(item.ParseData(), Error);
}

TEST(LootBoxes, ReadTheirAmounts) {
    ConfigLootBoxRecord box{.RewardCash = "10;20", .RewardSkinPart = "2;3;4"};
    box.ParseData();
    // Two amounts are read as minimum and maximum; with three, another number comes first. The
    // boost cell was left empty, which gives zeros.
    EXPECT_THAT((std::vector{box.MinCash, box.MaxCash}), ElementsAre(10, 20));
    EXPECT_THAT((std::vector{box.RateBoost, box.MinBoost, box.MaxBoost}), ElementsAre(0, 0, 0));
    EXPECT_THAT((std::vector{box.NumofTypeSkinPart, box.MinNumofSkinPart, box.MaxNumofSkinPart}),
                ElementsAre(2, 3, 4));
    // ParseData empties the source strings once they are read; the joined text is empty only if
    // both are.
    EXPECT_EQ(box.RewardCash + box.RewardSkinPart, "");
    // Too few amounts, a part that is no number, and three empty parts are each refused.
    for (const char* wrong : {"1;2", "1;2;x", ";;"}) {
        ConfigLootBoxRecord wrongBox{.RewardBoost = wrong};
        EXPECT_THROW(wrongBox.ParseData(), Error) << wrong;
    }
}

TEST(TechModules, AreDrawnForASlot) {
    engine::test::Game game;
    ConfigTechType kinds;
    kinds.LoadFromString(TableText<TechTypeRecord>("id slot", {"11 1", "12 1", "21 2", "41 4"}));
    const auto drawn = [&](int slot, bool anySlot) {
        std::set<int> ids;
        for (int i = 0; i < 200; ++i) ids.insert(kinds.RandomTechInMaxSlot(slot, anySlot));
        return ids;
    };
    // Slot 0 is treated as slot 1. Slot 3 has no modules and gives id 1, which is not in the
    // table. With anySlot set, the draw covers the slots up to the given one, so 41 in slot 4
    // stays out.
    EXPECT_THAT(drawn(0, false), ElementsAre(11, 12));
    EXPECT_THAT(drawn(2, false), ElementsAre(21));
    EXPECT_THAT(drawn(3, false), ElementsAre(1));
    EXPECT_THAT(drawn(2, true), ElementsAre(11, 12, 21));
}

TEST(TechModules, DropInTheirMissions) {
    ConfigModuleConvertPrice modules;
    EXPECT_EQ(modules.GetRecordById(1), nullptr);
    modules.LoadFromString(TableText<ModuleConvertPriceRecord>("itemid picname frommission tomission",
                                                               {"1 Lens 1 5", "2 Grip 5 9", "0 Any 20 30"}));
    EXPECT_EQ(modules.GetRecordById(2)->picname, "Grip");
    // The row with id 0 answers for unknown ids and names; an empty table has no such row and
    // gives null.
    EXPECT_EQ(modules.GetRecordById(7)->picname, "Any");
    EXPECT_EQ(modules.GetRecordByPicName("Barrel")->picname, "Any");
    // Both ends of a mission range count, so mission 5 drops Lens and Grip.
    const std::pair<int, std::size_t> cases[] = {{0, 0}, {1, 1}, {5, 2}, {9, 1}, {10, 0}};
    for (const auto& [mission, drops] : cases)
        EXPECT_EQ(modules.GetModuleDropByMission(mission).size(), drops) << mission;
}

// ---- Rows that count from a rank, a mission or a number on

TEST(Ranks, HaveTheRowsThatTheyReach) {
    engine::test::Game game;
    auto& user = *game.Add<DSystem>()->userData;
    ConfigRankUp ranks;
    ranks.LoadFromString(TableText<ConfigRankUpRecord>("id range", {"1 1", "2 5", "3 10"}));
    // The current row is the last whose range the rank has reached, and 0 stands for none. The
    // next row is the first whose range is not below the rank, so rank 5 gets row 2 from both
    // lookups; past the end it stays on row 3.
    const struct {
        int rank, current, next;
    } cases[] = {{0, 0, 1}, {1, 1, 1}, {4, 1, 2}, {5, 2, 2}, {30, 3, 3}};
    for (const auto& [rank, current, next] : cases) {
        user.rankLevel = rank;
        const auto* row = ranks.GetCurrentConfigByUserRank();
        EXPECT_EQ(row ? row->id : 0, current) << rank;
        EXPECT_EQ(ranks.GetConfigNextRank()->id, next) << rank;
    }
}

TEST(SlowMotion, IsSetFromMissionsOn) {
    ConfigXraySlowmotionMission table;
    EXPECT_EQ(table.GetDefaultConfig(), nullptr);
    table.LoadFromString(TableText<ConfigXraySlowmotionMissionRecord>("MissionID", {"3", "10", "20"}));
    // A row holds from its mission until the next row's; missions before the first row use the
    // first.
    const std::pair<int, int> cases[] = {{0, 3}, {5, 3}, {10, 10}, {15, 10}, {25, 20}};
    for (const auto& [mission, row] : cases)
        EXPECT_EQ(table.GetConfigsById(mission)->MissionID, row) << mission;
}

TEST(LegacyCollection, CountsQuests) {
    ConfigLegacyCollectionQuest table;
    table.LoadFromString("header\n1\t5\t0\t0\n2\t10\t0\t0\n3\t20\t0\t0\n");
    // Counts the quests whose mission number is reached: 12 passes 5 and 10 but not 20.
    const std::pair<int, int> cases[] = {{4, 0}, {5, 1}, {12, 2}, {99, 3}};
    for (const auto& [missions, quest] : cases)
        EXPECT_EQ(table.NumOfQuestPassed(missions), quest) << missions;
}

}  // namespace
