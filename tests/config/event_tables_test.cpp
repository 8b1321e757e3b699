/*
 * Checks that live-ops event tables parse tab-separated rows and answer lookups by level, rank,
 * rarity, store id or time. The literal rows give their cells by position under a dummy header,
 * while LocalEvents and Fill name the columns they set. Where an answer also depends on a
 * controller, the clock or a table held by ConfigManager, the test creates an engine::test::Game
 * first and sets that state before asking.
 */
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/liveops/config_elo_event_ticket_pack.h"
#include "config/tables/liveops/config_elo_exchange_spin.h"
#include "config/tables/liveops/config_elo_gacha_box_detail.h"
#include "config/tables/liveops/config_elo_gacha_box_rate.h"
#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "config/tables/liveops/config_elo_wheel_of_fortune_detail.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "config/tables/liveops/config_est_spin_machine.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "config/tables/liveops/config_event_live_ops_local.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "config/tables/shop/config_sku.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "liveops/config_event_live_ops_record.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/real_time_controller.h"
#include "table_rows.h"

namespace {

using engine::Error;
using testing::ElementsAre;

TEST(EventTables, EventsRunToTheirLastSecond) {
    // Both ends belong to the event: 100 and 200 are active, 99 is neither active nor passed, and
    // 201 is already passed.
    const Orvale::ConfigEventLiveOpsRecord event{.EventStartTimeStamp = 100, .EventEndTimeStamp = 200};
    const struct {
        int second;
        bool isActive, isPassed;
    } cases[] = {{99, false, false}, {100, true, false}, {200, true, false}, {201, false, true}};
    for (const auto& [second, isActive, isPassed] : cases) {
        EXPECT_EQ(event.IsActivated(second), isActive) << second;
        EXPECT_EQ(event.IsPassed(second), isPassed) << second;
    }
}

TEST(EventTables, GachaBoxesStayOnTheLastLevel) {
    engine::test::Game game;
    Orvale::ConfigELOGachaBoxRate table;
    EXPECT_THROW(table.GetMaxLevel(), Error);
    // Level 3 is left out, because a gap and a level past the end behave differently: 3 gives
    // null, while 99 falls back to the last row, level 4.
    table.LoadFromString("header\n1\t5\t5\t4\t3\t2\t1\n2\t9\t5\t4\t3\t2\t1\n4\t9\t5\t4\t3\t2\t0.5\n");
    EXPECT_EQ(table.GetConfigByLevel(99)->Level, 4);
    EXPECT_EQ(table.GetConfigByLevel(2)->LevelUpPoint, 9);
    EXPECT_EQ(table.GetConfigByLevel(3), nullptr);
    EXPECT_EQ(table.GetMaxLevel(), 4);

    // Setting the cheat rates changes nothing by itself: level 1 keeps its own mythic rate of 1
    // until the switch is on, and then the fifth cheat rate, 100, replaces it. A missing level
    // stays null even then.
    Orvale::ELOGachaBoxController::CheatRateGachaBox() = {0, 0, 0, 0, 100};
    EXPECT_EQ(table.GetConfigByLevel(1)->RateMythic, 1);
    Orvale::ELOGachaBoxController::IsCheatRate() = true;
    EXPECT_EQ(table.GetConfigByLevel(1)->RateMythic, 100);
    EXPECT_EQ(table.GetConfigByLevel(3), nullptr);
}

TEST(EventTables, TheWheelOffersWhatIsLeft) {
    Orvale::ConfigELOWheelOfFortuneDetail table;
    table.LoadFromString(
        "header\n1\tGold\t\t5\t3\tCommon\t1\n2\tweapon_skin\tAK47_"
        "1\t1\t1\tmythical\t1\n3\t4\t\t9\t1\tRare\t1\n");
    // The history counts what each row has already given, by row position, and the fifth cell is
    // the row's limit. With {3, 0} row 1 has used up its 3, row 2 still has its 1, and row 3 has
    // no entry and is not offered. So an empty history offers nothing, and a surplus entry is
    // ignored.
    const auto left = [&](std::vector<int> history) {
        std::vector<int> ids;
        for (const auto* slot : table.GetConfigRemainRewards(history)) ids.push_back(slot->ID);
        return ids;
    };
    EXPECT_THAT(left({3, 0}), ElementsAre(2));
    EXPECT_THAT(left({2, 1, 0, 0}), ElementsAre(1, 3));
    EXPECT_THAT(left({}), ElementsAre());
    // Type and rarity names match in either letter case, and a number is taken as the enum's
    // value, so "4" becomes CASH. An unknown name such as Silver makes the load throw.
    EXPECT_EQ(table.GetConfigByID(2)->Type, Orvale::ItemType::WEAPON_SKIN);
    EXPECT_EQ(table.GetConfigByID(2)->Rarity, Orvale::Rarity::Mythical);
    EXPECT_EQ(table.GetConfigByID(3)->Type, Orvale::ItemType::CASH);
    EXPECT_THROW(table.LoadFromString("header\n1\tSilver\t\t5\t3\tCommon\t1\n"), Error);
}

TEST(EventTables, LeaderboardsPayByBracket) {
    Orvale::ConfigESTLeaderboard table;
    std::string text = "header\n";
    for (const char* top : {"1", "3", "10", "50", "100"})
        text += std::string(top) + "\tGold\t0\t9\tCash\t0\t9\tBox\t3\t1\n";
    table.LoadFromString(text);
    // A rank belongs to the first bracket whose Top reaches it: 2 goes to 3 and 15 to 50. Rank 101
    // lies beyond the last Top and has no row.
    const std::pair<int, int> cases[] = {{1, 1}, {2, 3}, {15, 50}, {100, 100}};
    for (const auto& [rank, bracket] : cases) EXPECT_EQ(table.GetConfigAtRank(rank)->Top, bracket) << rank;
    EXPECT_EQ(table.GetConfigAtRank(101), nullptr);
    EXPECT_THAT(table.GetListRankMarks(), ElementsAre(1, 3, 10, 50, 100));
    EXPECT_EQ(table.GetConfigOutsideTop10().size(), 2u);
}

TEST(EventTables, MilestonesAreCountedFromTheEnd) {
    Orvale::ConfigEventShortTimeMilestone table;
    table.LoadFromString("header\n5\tCash\t0\t100\n10\tgold\t0\t5\n20\tCard\t7\t1\n");
    // GetLastConfig counts back from 0 for the last row, so 3 runs off the front of three rows and
    // throws. GetIndexOf counts from the front and answers -1 for null.
    EXPECT_EQ(table.GetLastConfig(0)->MissionFinished, 20);
    EXPECT_EQ(table.GetLastConfig(1)->RewardType, Orvale::EventShortTimeRewardType::Gold);
    EXPECT_THROW(table.GetLastConfig(3), Error);
    EXPECT_EQ(table.GetIndexOf(table.GetConfigById(10)), 1);
    EXPECT_EQ(table.GetIndexOf(nullptr), -1);
}

TEST(EventTables, StepsAndSkinsAreFound) {
    Orvale::ConfigELOStepUpPurchaseItems steps;
    steps.LoadFromString("header\n1\t1\tGray\tFree\t\t\n2\t2\tBigOrange\tiap\tpack.one\t4.99\n");
    EXPECT_EQ(steps.GetConfigBySKU("pack.one")->ELO_SUPItemType, Orvale::ELO_SUPItemType::IAP);
    EXPECT_EQ(steps.GetConfigBySKU("pack.two"), nullptr);
    Orvale::ConfigELOLuckyWheelDetail wheel;
    wheel.LoadFromString("header\n1\tWEAPON_SKIN\tM4A1_2\t1\tRare\t1\n2\tGOLD\t\t5\tCommon\t1\n");
    EXPECT_THAT(wheel.GetListSkins(), ElementsAre("M4A1_2"));
    EXPECT_EQ(Orvale::ConfigELOExchangeSpinRewards().GetName(), "ConfigELOLuckyWheelDetail");
}

// ---- Events without a server

using LocalEvent = Orvale::ConfigEventLiveOpsLocalRecord;
using enum Orvale::EventID;

std::string LocalEvents(std::initializer_list<std::string_view> rows) {
    return Orvale::test::TableText<LocalEvent>("EventName strEventType DaysStart DaysEnd", rows);
}
// Turns a null event into "none", so that a missing event can be compared and printed like a found
// one.
std::string NameOf(const LocalEvent* event) { return event ? event->EventName : "none"; }

TEST(LocalEvents, FollowEachOther) {
    Orvale::ConfigEventLiveOpsLocal events;
    EXPECT_EQ(events.GetConfigFinalEvent(EVENT_LUCKY_WHEEL), nullptr);
    events.LoadFromString(LocalEvents({"wheel3 event_lucky_wheel 3 20", "wheel0 EVENT_LUCKY_WHEEL 0 2",
                                       "wheel0b EVENT_LUCKY_WHEEL 0 3", "box EVENT_GACHA_BOX 1 9",
                                       "box2 EVENT_GACHA_BOX 9 12"}));
    // wheel0 and wheel0b both start on day 0, and the one listed earlier wins.
    EXPECT_EQ(NameOf(events.GetConfigFirstEvent(EVENT_LUCKY_WHEEL)), "wheel0");
    EXPECT_EQ(NameOf(events.GetConfigFirstEvent(EVENT_EXCHANGE_SPIN)), "none");
    EXPECT_EQ(NameOf(events.GetConfigFinalEvent(EVENT_GACHA_BOX)), "wheel3");
    EXPECT_THAT(events.GetEventIDs(), ElementsAre(EVENT_LUCKY_WHEEL, EVENT_GACHA_BOX));
    // The next event has the same kind and a later start: wheel0 passes over wheel0b, which starts
    // on the same day, and goes to wheel3. Starting on the day the former event ends is late
    // enough, as box2 on day 9 shows.
    const std::pair<const char*, const char*> next[] = {
        {"wheel0", "wheel3"}, {"wheel3", "none"}, {"box", "box2"}};
    for (const auto& [event, after] : next)
        EXPECT_EQ(NameOf(events.GetConfigNextEvent(*events.GetConfigByEventName(event))), after) << event;
}

TEST(LocalEvents, RunSomeDaysAfterTheirKindIsUnlocked) {
    engine::test::Game game;
    const auto controller = game.Add<Orvale::EventLiveOpsController>();
    const auto clock = game.Add<Orvale::RealTimeController>();
    Orvale::ConfigEventLiveOpsLocal events;
    events.LoadFromString(LocalEvents({"box EVENT_GACHA_BOX 0.5 2", "box2 EVENT_GACHA_BOX 2 3"}));
    // No unlock date is recorded for the kind yet, so there is nothing to count the days from.
    EXPECT_EQ(events.GetConfigCurEvent(EVENT_GACHA_BOX), nullptr);

    controller->DateUnlockELO()[EVENT_GACHA_BOX] = engine::DateTime(2024, 5, 1, 12);
    // Counted from noon on 1 May, box runs from 2 May 00:00 to 3 May 12:00, and box2 from there to
    // 4 May 12:00. The bounds themselves are outside: box is off at 00:00:00 and on one second
    // later, and at the shared bound neither row is current.
    const std::pair<engine::DateTime, const char*> cases[] = {
        {{2024, 5, 1, 23}, "none"}, {{2024, 5, 2, 0}, "none"},  {{2024, 5, 2, 0, 0, 1}, "box"},
        {{2024, 5, 3, 12}, "none"}, {{2024, 5, 4, 11}, "box2"}, {{2024, 5, 5, 0}, "none"}};
    for (const auto& [now, event] : cases) {
        clock->realTimestampSec =
            static_cast<std::int64_t>(now.WithKind(engine::TimeKind::Utc).ToUnixSeconds());
        EXPECT_EQ(NameOf(events.GetConfigCurEvent(EVENT_GACHA_BOX)), event) << now.ToText();
    }
}

TEST(LocalEvents, ReplaceSkins) {
    LocalEvent event{.strEventType = "NONE", .strReplaceSkin = "AK47_1||M249_2"};
    event.ParseData();
    // The empty part between the two bars is kept as an empty skin, so list positions match those
    // in the cell.
    EXPECT_THAT(event.RewardSkins, ElementsAre("AK47_1", "", "M249_2"));
}

// ---- Wheels and machines

TEST(EventTables, TicketsAreFoundByTheStoresId) {
    engine::test::Game game;
    // A pack row holds just the id 7; its store id comes from this SKU table, which must therefore
    // be filled before the lookup. tickets.9 is a known SKU without a pack and "tickets" is no SKU
    // at all; both give null.
    Orvale::test::Fill<Orvale::ConfigSKURecord>(Orvale::ConfigManager::instance()->configSKU, "id sku",
                                                {"7 tickets.5", "8 tickets.9"});
    Orvale::ConfigELOEventTicketPack packs;
    packs.LoadFromString("header\n7\t1\t0.99\t5\n");
    EXPECT_EQ(packs.GetConfigBySku("tickets.5")->Value, 5);
    EXPECT_EQ(packs.GetConfigBySku("tickets.9"), nullptr);
    EXPECT_EQ(packs.GetConfigBySku("tickets"), nullptr);
}

TEST(EventTables, RewardsAndRatesGoByRarity) {
    Orvale::ConfigELOGachaBoxDetail box;
    box.LoadFromString("header\n1\tRare\tCard\t1\tFire\t1\n2\tcommon\tGOLD\t5\t\t1\n3\trare\tCash\t9\t\t1\n");
    EXPECT_EQ(box.GetConfigByRarity(Orvale::Rarity::Rare).size(), 2u);
    EXPECT_EQ(box.GetConfigByRarity(Orvale::Rarity::Common)[0]->RewardType, Orvale::ItemType::GOLD);
    Orvale::ConfigELOLuckyWheelRate wheel;
    wheel.LoadFromString("header\n1\tRare\t0.25\n");
    // 0.25 has an exact binary form, so plain equality holds. A rarity without a row has rate 0.
    EXPECT_EQ(wheel.GetInitRate(Orvale::Rarity::Rare), 0.25f);
    EXPECT_EQ(wheel.GetInitRate(Orvale::Rarity::Mythical), 0);
    EXPECT_EQ(wheel.GetName(), "ConfigELOLuckyWheelRate");
}

TEST(EventTables, MachinesPayForPatterns) {
    using enum Orvale::SpinMachineRewardType;
    Orvale::ConfigESTSpinMachineRewardPattern patterns;
    patterns.LoadFromString("header\n1\t3\tCash|gold|CARDRARE\tGold\t1\t1\n2\t3\tCash\tCash\t1\t1\n");
    // The pattern keeps its order and ignores letter case. A trailing bar leaves an empty kind,
    // which makes the load throw below.
    EXPECT_THAT(patterns.GetConfigByID(1)->RewardPattern, ElementsAre(Cash, Gold, CardRare));
    EXPECT_EQ(patterns.GetConfigByMachineSlot(3)->size(), 2u);
    EXPECT_EQ(patterns.GetConfigByMachineSlot(4), nullptr);
    EXPECT_THROW(patterns.LoadFromString("header\n1\t3\tCash|\tGold\t1\t1\n"), Error);

    Orvale::ConfigESTSpinMachineRewardBase amounts;
    amounts.LoadFromString("header\n0\t1\t2\t3\t4\t5\t6\t7\t8\n");
    std::vector<int> byKind;
    // The eight cells after the first become amounts keyed by kind, and walking them gives the
    // column order.
    for (const auto& [kind, amount] : amounts.GetDefaultConfig()->Amounts) byKind.push_back(amount);
    EXPECT_THAT(byKind, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));

    Orvale::ConfigESTSpinMachineLevel levels;
    // MaxLevel starts at 1 and becomes the highest level loaded, 3, not that of the last row,
    // which is 2.
    EXPECT_EQ(levels.MaxLevel, 1);
    levels.LoadFromString("header\n1\t3\t5\t1\t9\n3\t3\t5\t1\t9\n2\t3\t5\t1\t9\n");
    EXPECT_EQ(levels.MaxLevel, 3);
}

TEST(EventTables, TokensHaveBoosters) {
    Orvale::ConfigESTTokenBooster boosters;
    boosters.LoadFromString("header\nTokenBoost\t2\n");
    EXPECT_EQ(boosters.GetTokenBoostConfig()->BoostValue, 2);
    EXPECT_EQ(boosters.GetHiddenObjectBoosterConfig(), nullptr);
}

}  // namespace
