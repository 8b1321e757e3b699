/*
 * Tests the spinner on the map, the wheel in the event space, and two further prize machines. Most
 * tests start a LuckyGame with chosen save entries, drive it by taps or direct calls, and compare
 * stocks, gold or the chosen slot. Time is moved through the fixture, so refills and daily limits
 * are tried with the clock going forwards and backwards. Where chance would blur a result, the
 * prizes or weights are fixed first.
 */
#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "config/tables/cards/config_timing_gift.h"
#include "engine/data/settings_store.h"
#include "engine/scene/tree_tools.h"
#include "engine/scene/world.h"
#include "meta/spinner/lucky_spinner.h"
#include "meta/spinner/lucky_wheel.h"
#include "tests/cards/luck.h"
#include "tests/config/table_rows.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/screens.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/control_timing_gift.h"
#include "unused/meta/spinner/spin_sub_store.h"

namespace Orvale::test {
namespace {

using Spins = LuckySpinnerManager;

// Slots are indexed from 0 but rows start at 1, so the two fixed slots, 3 and 6, come from rows 4
// and 7.
std::vector<SlotPrize> ScriptedSlots() {
    std::vector<SlotPrize> slots;
    for (int id = 1; id <= 8; ++id) slots.push_back(SlotPrize::OfRow(id));
    slots[3].RewardType = SpinnerRewardType::Cash3;  // so that nothing is left to chance
    slots[6].RewardType = SpinnerRewardType::Gold3;
    return slots;
}

// Adds up only the prizes that are gold. Cash counts as nothing, so a result of 0 means that each
// spin landed on something else.
int GoldOfSpins(int spins) {
    const auto slots = ScriptedSlots();
    int gold = 0;
    for (int i = 0; i < spins; ++i)
        if (const Prize prize = slots[*Spins::Spin(slots, Spins::Payment::Ad)].ToPrize(0);
            prize.kind == Prize::Kind::Gold)
            gold += prize.amount;
    return gold;
}

TEST(Spinner, ValuesAreRoundedDown) {
    for (const auto& [value, shown] : {std::pair(1234, 1200), {155, 150}, {99, 99}})
        EXPECT_EQ(SlotPrize::RoundNumber(value), shown);
}

TEST(Spinner, PaysCashOnceTheDaysGoldIsWonAlsoOnANewDay) {
    LuckyGame game;
    for (int day = 0; day < 2; ++day) {
        DSystem::instance()->IsNewDay = true;
        const int gold = GoldOfSpins(36);
        // The prize that reaches the day's limit may pass it, but by less than 30.
        EXPECT_TRUE(gold >= Spins::kGoldPerDay && gold < Spins::kGoldPerDay + 30) << gold;
        // A day back must bring no new gold. The 48 hours after it leave the clock one day ahead
        // of where this round began, so the second round is played on a new day.
        game.PassHours(-24);
        EXPECT_EQ(GoldOfSpins(12), 0);
        game.PassHours(48);
    }
}

// Expects six days of gold from each clock: one for the first day and one for each of the five
// days that follow the steps. A trip of 7200 hours, which is 300 days, must neither add to that
// nor take from it. With steps of 24, 24, 24 and -72, days 0 to 3 are seen early and then passed
// again, so only days 0 to 5 can count.
TEST(Spinner, AClockThatWasAheadNeitherTakesGoldNorBringsMore) {
    constexpr int kDays = 6, kFar = 24 * 300;
    const std::string newcomer = "{}", olderSave = R"({"gold_today_day": 739313, "gold_paid_until": 40})";
    const struct {
        std::string entries;
        int aheadAtFirst;  // hours
        std::vector<int> steps;
    } clocks[] = {{newcomer, 0, {}},
                  {newcomer, 0, {kFar, -kFar}},
                  {newcomer, 0, {kFar, -kFar, kFar, -kFar, kFar, -kFar}},
                  {newcomer, 0, {24, 24, 24, -72}},
                  {olderSave, 0, {24, 24, 24, -72}},
                  {newcomer, kFar, {-kFar}}};
    for (const auto& [entries, aheadAtFirst, steps] : clocks) {
        LuckyGame game(entries);
        int daysOfGold = 0;
        const auto takeGold = [&] {  // all of this day's
            // The spin comes first so that the spinner can notice a new day. If the count is still
            // below the limit, this day had gold to give, and setting it to the limit uses the day
            // up, so a second visit adds 0.
            GoldOfSpins(1);
            daysOfGold += Spins::GoldToday.Get() < Spins::kGoldPerDay;
            Spins::GoldToday.Set(Spins::kGoldPerDay);
        };
        game.PassHours(aheadAtFirst);
        takeGold();
        for (const int hours : steps) game.PassHours(hours), takeGold();
        for (int day = 1; day < kDays; ++day) game.PassHours(24), takeGold();
        EXPECT_EQ(daysOfGold, kDays) << entries << testing::PrintToString(steps);
    }
}

// The saved time lies years ahead of the server's. The first update has to cut the wait to eight
// hours at most, or the player would get no free spin until 2031; 8.1 hours later exactly one is
// there.
TEST(Spinner, AClockThatWasAheadOnlyCostsTheRunningInterval) {
    LuckyGame game(R"({"remain_free_spin": 0, "last_time_recover_free_spin": "2031-03-05T12:00:00"})");
    Spins::UpdateFreeSpin();
    EXPECT_LE(Spins::FreeSpins.UntilNext()->TotalHours(), 8);
    game.PassHours(8.1);
    Spins::UpdateFreeSpin();
    EXPECT_EQ(Spins::FreeSpins.Left(), 1);
}

TEST(Spinner, StopsWithItsPrizeUnderThePointer) {
    LuckyGame game(R"({"luckySpinnerTicket": 6, "remain_free_spin": 0})");
    game.Play("tap TimingGiftIcon\nwait 1 seconds");
    for (int spin = 0; spin < 6; ++spin) {
        game.Play("tap btnTicketSpin\nwait 2.5 seconds");
        auto slots = engine::FindAll<LuckySpinnerSlot>();
        // The slot whose up direction points highest stands upright at the top of the wheel, and
        // it must be the one with the lit border.
        const auto top = std::ranges::max(slots, {}, [](const auto& slot) { return slot->Object().Up().y; });
        EXPECT_TRUE(top->border->IsActiveSelf());
        game.Play("tap 0.5 0.03");
        // Some prizes still block the back key after that tap. They have to be skipped and left
        // before the next spin, while the others go straight on.
        if (!GUIManager::BlockBack()) continue;
        game.Play("wait for btn_Skip\ntap btn_Skip\nwait 1 seconds\nback\nwait 1 seconds");
    }
    EXPECT_EQ(Spins::RemainSpinTicket(), 0);
    EXPECT_TRUE(OwedPrizes::All().empty());
}

TEST(Spinner, ASpinThatIsCutShortIsPaidOnTheMap) {
    LuckyGame game;
    game.Play("tap TimingGiftIcon\nwait 1 seconds\ntap btnFreeSpin\nwait 0.3 seconds\nback\nwait 2 frames");
    // The back key must not leave while the wheel turns, so the view is still current here.
    // BackInner then closes it all the same, with the prize not yet shown.
    ASSERT_TRUE(GUIManager::instance()->IsCurrentView<Screen_LuckySpinnerView>());
    GUIManager::instance()->BackInner(ViewLayerType::Main);
    game.Run(3);
    EXPECT_EQ(DSystem::instance()->payMoney(), 10);
    // Opens the spinner again and leaves by its button, which shows that the cut spin has not left
    // it locked.
    game.Play("tap TimingGiftIcon\nwait 1 seconds\ntap backBtn\nwait for Mission 11");
}

TEST(Spinner, RefillsByTheServersClock) {
    LuckyGame game;
    game.Play("tap TimingGiftIcon\nwait 1 seconds");
    // Five takes empty both stocks, so the steps below count from zero.
    for (int i = 0; i < 5; ++i) Spins::FreeSpins.Take(), Spins::AdsSpins.Take();
    // Hours add up from step to step. After 7.9 there is no free spin and three ad spins; 0.2
    // later, at 8.1, there are one and four. Five more days bring only two and five, where the
    // stocks are full.
    const struct {
        double hours;
        int free, ads;
    } steps[] = {{7.9, 0, 3}, {0.2, 1, 4}, {24 * 5, 2, 5}};
    for (const auto& [hours, free, ads] : steps) {
        game.PassHours(hours);
        EXPECT_EQ(std::pair(Spins::RemainFreeSpin(), Spins::AdsSpins.Left()), std::pair(free, ads)) << hours;
    }
    // The time is stored with its quotation marks, so the expected start has one too.
    EXPECT_TRUE(engine::SettingsStore::GetText("last_time_recover_free_spin").starts_with("\"2025-03-10T"));
}

TEST(LuckyWheel, PaysTheSlotOnWhichItsLightStops) {
    LuckyGame game;
    // Each row pays its own ID, so the gold gained tells which row was paid.
    ConfigManager& tables = *ConfigManager::instance();
    for (ConfigLuckySpinnerRewardRecord* row : *tables.configLuckySpinnerReward())
        *row = {.ID = row->ID, .strRewardType = "", .InputReward = row->ID};
    game.EnterEventSpace(2);
    DSystem::instance()->userData->EST_WheelTicket = 1;
    GuiManager::instance()->ShowSupplyDepot();
    for (const std::string button : {"btnSpinTicket", "btnRewardedAds"}) {
        // The light's index may run past one round of eight slots. An index of 10 gives 10 % 8 + 1
        // = 3, so 3 gold must have come in.
        const auto gold = DSystem::instance()->payMoney();
        game.Play("tap " + button + "\nwait for panelReward\nwait 1 seconds\ntap panelReward");
        EXPECT_EQ(DSystem::instance()->payMoney() - gold,
                  engine::FindAll<LuckyWheel>().front()->curSlotIndex % 8 + 1);
    }
    EXPECT_EQ(DSystem::instance()->userData->EST_WheelTicket, 0);
    EXPECT_EQ(engine::SettingsStore::GetInt("EST_remain_rewarded_ads_to_spinV2"), 1);
}

TEST(SpinSubStore, DrawsByWeightsThatPassWithinARarity) {
    LuckyGame game;
    ConfigMysteryReward table;
    table.LoadFromString(TableText<ConfigMysteryRewardRecord>(
        "id weight typeWeight rarity", {"1 10 1 r", "2 30 1 r", "3 0 1 sr", "4 9 1 ssr"}));
    // Without a table there is nothing to draw, which is told by -1.
    SpinSubStore store(nullptr);
    EXPECT_EQ(store.GenerateRewardID(), -1);
    store.config = &table;
    store.InitGroupWeight();
    // Row 1 has been received, so its weight of 10 becomes the bonus of rarity r, and row 2, the
    // only r left, must win each of the 200 draws. Once both are gone, row 4 is drawn, as row 3
    // weighs nothing.
    store.ReceivedRewards = {1};
    EXPECT_EQ(store.GetTypeWeightBonus("r"), 10);
    for (int i = 0; i < 200; ++i) ASSERT_EQ(store.GenerateRewardID(), 2);
    store.ReceivedRewards = {1, 2};
    EXPECT_EQ(store.GenerateRewardID(), 4);
    table.records.back()->weight = 0;
    // The group weights are worked out from the table, so they have to be set up again after a row
    // changes.
    store.InitGroupWeight();
    EXPECT_EQ(store.GenerateRewardID(), -1) << "no weight, no reward";
}

TEST(TimingGift, AReelThatIsStartedStopsOnItsTargetAndPays) {
    LuckyGame game(R"({"payMoney": "4"})");
    Fill<ConfigTGItemData>(ConfigManager::instance()->configTGItem,
                           "idItem spinPanelID iconName amount giftType",
                           {"1 0 Icon_Gold0 100 AddPayMoney", "2 0 Icon_Gold0 200 AddPayMoney",
                            "3 0 Icon_Gold0 300 AddPayMoney", "4 0 Icon_Gold0 400 Other"});
    const auto machine = game.Spawn<ControlTimingGift>("Prefab/UI/Unused/ControlTimingGift");
    machine->InitAllItems();
    machine->SetGoldSpin(0);
    EXPECT_FALSE(machine->isSpinning());
    // Targets count from 0: target 2 is the row of 300. Target 0 then adds 100, from 301 to 401,
    // and target 3 adds nothing, as its gift type is not gold.
    for (const auto& [target, gold] : {std::pair(2, 301), {0, 401}, {3, 401}}) {
        // Puts the reel straight into its starting state, without a tap, so that the target is
        // known.
        SpinItem& reel = machine->curPinItem[0];
        reel.isActive = true;
        reel.curstate = SpinState::Start;
        reel.maxSpeed = reel.curSpeed = 2000;
        reel.targetItemID = target;
        reel.loopCount = 24;
        game.RunUntil([&] { return !machine->isSpinning(); }, "the reel");
        EXPECT_EQ(DSystem::instance()->payMoney(), gold);
        const auto light = engine::FindNearestBelow(machine->Object(), "sprLight");
        EXPECT_TRUE(light->IsActive());
        // The light is on when the reel stops and goes out by itself within two seconds.
        game.Run(2);
        EXPECT_FALSE(light->IsActive());
    }
}

}  // namespace
}  // namespace Orvale::test
