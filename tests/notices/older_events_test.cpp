// The rules of the older events, which nothing opens.
#include <gtest/gtest.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/cards/config_spin.h"
#include "config/tables/rewards/config_mystery_reward.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/config/table_rows.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "unused/liveops/boss_challenge_event_v2.h"
#include "unused/liveops/gui_challenge_event.h"
#include "unused/liveops/item_exchange/event_controller.h"
#include "unused/liveops/mystery_event.h"
#include "unused/liveops/older_event_controllers.h"

namespace Orvale::test {
namespace {

struct OlderEvents : OnMap {};

ConfigMysteryReward& Board(ConfigMysteryReward& table) {
    table.LoadFromString(TableText<ConfigMysteryRewardRecord>(
        "id slotId picName type price num weight typeWeight rarity availableAfterTurn",
        {"0 0 Icon_Gold3 1 0 5 1 1 sr 0", "1 1 Icon_Money2 0 50 9 1 1 r 0",
         "2 2 Icon_Gold0 1 100 7 1 1 sr 2"}));
    return table;
}

TEST_F(OlderEvents, TheMysteryBoardPaysEachRewardOnce) {
    ConfigMysteryReward table;
    Fill<ConfigSpinRecord>(ConfigManager::instance()->ConfigSpin, "id", {});
    const auto event = Make<MysteryEvent>();
    event->SetBoard({Board(table).records.begin(), table.records.end()});
    event->ShowEvent();
    std::set<int> won;
    for (const char* price : {"0", "50", "100"}) {
        EXPECT_EQ(event->GetPrice(), price);
        event->DoPurchase();
        game.Run(0.2f);
        EXPECT_FALSE(event->IsSpinning()) << "nobody has paid";
        DSystem::instance()->isSpentGoldSuccess = true;
        for (int roll = 0; roll < 50 && won.size() < 2; ++roll)
            EXPECT_NE(event->GenerateRewardID(), 2) << "too early";
        event->DoPurchase();
        game.RunUntil([&] { return !event->IsSpinning(); }, "the spin's end", 10);
        DSystem::instance()->isSpentGoldSuccess = false;
        const auto& received = MysteryEventController::instance()->CurSpinData().ReceivedMysteryRewards;
        EXPECT_TRUE(won.insert(received.back()).second);
    }
    EXPECT_EQ(event->GetPrice(), "");
    EXPECT_EQ(event->GenerateRewardID(), -1);
}

TEST_F(OlderEvents, TheLimitedRewardSellsOverDays) {
    const engine::DateTime start = engine::WallClock::Now();
    EXPECT_EQ(MysteryEvent::RemainingStock(start), 10'000);
    engine::WallClock::Set(start + engine::TimeSpan::FromHours(30));
    EXPECT_EQ(MysteryEvent::RemainingStock(start), 4'126);
    engine::WallClock::Set(start + engine::TimeSpan::FromDays(30));
    EXPECT_EQ(MysteryEvent::RemainingStock(start), 0);
}

TEST_F(OlderEvents, ItemsAreExchangedOnce) {
    EXPECT_FALSE(EventData("\"noevent\"").isActive);
    EXPECT_ANY_THROW(EventData("{}"));
    const EventData parsed(
        R"({"requirelist": [{"eventitemid": "egg", "eventitemamout": "10", "rewarditemid": "0",
        "rewarditemamout": "3"}, {"eventitemid": "egg", "eventitemamout": "20", "rewarditemid": "0", "rewarditemamout": "9"}],
        "mapicon": "a", "eventitemicon": "b", "startdate": "2025/03/01", "enddateitemdropping": "2025/03/10",
        "enddateexchangingitem": "2025/03/12", "droppingrate": "100"})");
    ASSERT_TRUE(parsed.isActive);
    EXPECT_EQ(parsed.requireList[1].vitualIDEventItem, "eggB");
    for (int i = 0; i < 15; ++i) EXPECT_TRUE(parsed.DropEventItem());

    const auto screen = Make<EventController>();
    screen->SetData(std::make_shared<EventData>(parsed));
    screen->ShowEvent();
    const std::int64_t gold = DSystem::instance()->payMoney();
    for (int tap = 0; tap < 2; ++tap)
        for (const auto& row : screen->Object().GetAllBelow<EventItemController>())
            for (const auto& button : row->Object().GetAllBelow<engine::Button>()) button->Click();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 3);
}

TEST(OlderEvent, RulesInTables) {
    using Boss = BossChallengeNewUserEventController;
    for (const auto& [tier, value] : {std::pair(1, 6), {6, 6}, {7, 4}, {12, 3}, {99, 3}})
        EXPECT_EQ(Boss::GetCoefficient(tier, false), value) << tier;
    EXPECT_EQ(Boss::GetCoefficient(3, true), 7);
    EXPECT_EQ(Boss::GetCoefficient(true, true, 3), 5);

    EXPECT_EQ(BossChallengeEventV2::HeightOfIndex(2), 0);
    EXPECT_EQ(BossChallengeEventV2::HeightOfIndex(10), 672);
    EXPECT_EQ(BossChallengeEventV2::IndexesAt(200, 6), (std::vector{3, 4, 5, 2}));

    EXPECT_EQ(GuiChallengeEvent::ListPlace(2, false), 0);
    EXPECT_EQ(GuiChallengeEvent::ListPlace(3, false), -544);
    EXPECT_EQ(GuiChallengeEvent::ListPlace(2, true), -317);
}

}  // namespace
}  // namespace Orvale::test
