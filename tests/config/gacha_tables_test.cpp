/*
 * Checks the loot box and lucky spin tables: which row wins when several match, which table
 * ConfigManager hands out, and how spin slots become prizes. Tables are loaded from short texts,
 * either directly or into ConfigManager through Fill. A Game is created ahead of the parts that
 * use shared tables, a controller or random draws.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/cards/config_lucky_spin.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "table_rows.h"

namespace {

using namespace Orvale;
using test::Fill, test::TableText;

TEST(GachaTables, TheLastRowOfABoxCounts) {
    ConfigBoxDetail table;
    table.LoadFromString(TableText<ConfigBoxDetailRecord>(
        "id boxType totalCard", {"1 loot 10", "2 MEGA 20", "1 Mega 30", "3 LOOT 40"}));
    // Later rows replace earlier ones: id 1 is first 10 and then 30, and LOOT is first 10 and then
    // 40.
    EXPECT_EQ(table.GetRecordById(1)->totalCard, 30);
    EXPECT_EQ(table.GetRecordById(4), nullptr);
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::LOOT)->totalCard, 40);
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::MEGA)->totalCard, 30);
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::ULTRA), nullptr);
    EXPECT_THROW(table.LoadFromString(TableText<ConfigBoxDetailRecord>("id boxType", {"1 wooden"})),
                 engine::Error);
}

TEST(GachaTables, GuaranteesAreFoundByKind) {
    ConfigBoxGuaranteeCardFirstOpenTimes table;
    table.LoadFromString("header\n1\tLoot\t1\t0\t0\t3\n2\tLoot\t0\t1\t0\t5\n3\tUltra\t0\t0\t1\t1\n");
    // Here the first matching row wins, unlike in ConfigBoxDetail: both Loot rows fit and id 1 is
    // returned.
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::LOOT)->id, 1);
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::ULTRA)->id, 3);
    EXPECT_EQ(table.GetRecordByBoxType(BoxType::MEGA), nullptr);
}

TEST(GachaTables, TheEventHasBoxesOfItsOwn) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    // The three tables share id 1, so the box type alone tells which one answered.
    Fill<ConfigBoxDetailRecord>(tables.configBoxDetail, "id boxType", {"1 LOOT"});
    Fill<ConfigBoxDetailRecord>(tables.ConfigBoxMainMission, "id boxType", {"1 LOOT"});
    Fill<ConfigBoxDetailRecord>(tables.EST_ConfigBoxDetail, "id boxType", {"1 EVENT_RARE"});
    EXPECT_EQ(tables.ConfigBoxDetail()->GetRecordById(1)->BoxType, BoxType::LOOT);

    // This state switches what ConfigBoxDetail() returns, but not the main mission table.
    game.Add<EventShortTimeController>()->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    EXPECT_EQ(tables.ConfigBoxDetail()->GetRecordById(1)->BoxType, BoxType::EVENT_RARE);
    EXPECT_EQ(tables.ConfigBoxMainMission()->GetRecordById(1)->BoxType, BoxType::LOOT);
}

TEST(GachaTables, SpinsStopAtTheirSlots) {
    using enum SpinnerRewardType;
    // Slots 1 to 3 give the numbered prize, 4 the jackpot, and values outside that range prize 1.
    // When gold is 0 and a cash slot is set, both prizes come from the cash slot.
    const struct {
        int gold, cash;
        SpinnerRewardType first, second;
    } cases[] = {{0, 3, Cash3, Cash3}, {4, 0, GoldJackpot, Cash1},
                 {1, 5, Gold1, Cash1}, {0, 4, CashJackpot, CashJackpot},
                 {2, 2, Gold2, Cash2}, {9, -1, Gold1, Cash1}};
    for (const auto& [gold, cash, first, second] : cases) {
        ConfigLuckySpinRecord spin{.goldSlot = gold, .cashSlot = cash};
        spin.ParseData();
        EXPECT_EQ(spin.RewardID1, first) << gold << " " << cash;
        EXPECT_EQ(spin.RewardID2, second) << gold << " " << cash;
    }

    engine::test::Game game;
    std::set<SpinnerRewardType> drawn;
    // With both slots 0, one prize is drawn at random and used for both. If the 16 kinds are
    // equally likely, 500 draws miss one with a chance far below one in a billion.
    for (int i = 0; i < 500; ++i) {
        ConfigLuckySpinRecord spin;
        spin.ParseData();
        EXPECT_EQ(spin.RewardID1, spin.RewardID2);
        drawn.insert(spin.RewardID1);
    }
    EXPECT_EQ(drawn.size(), 16u);
    EXPECT_FALSE(drawn.contains(EST_Coin));
}

TEST(GachaTables, SpinsGoRoundAndRound) {
    ConfigLuckySpin table;
    EXPECT_EQ(table.GetConfigBySpinIndex(1), nullptr);
    table.LoadFromString("header\n1\t1\t1\n2\t1\t1\n3\t1\t1\n");
    // The index counts from 1 and wraps after three rows: 8 gives ((8 - 1) mod 3) + 1 = 2.
    const std::pair<int, int> cases[] = {{1, 1}, {3, 3}, {4, 1}, {6, 3}, {8, 2}};
    for (const auto& [spin, row] : cases) EXPECT_EQ(table.GetConfigBySpinIndex(spin)->SpinIndex, row) << spin;
}

}  // namespace
