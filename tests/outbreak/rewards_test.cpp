// What the event pays into the normal game when it is over.
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "liveops/short_time/rank/leaderboard_panel.h"
#include "liveops/short_time/rank/rank_ui.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "tests/support/outbreak.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using State = OutbreakGame::State;

// Wraps the default outbreak game and writes into the record how many of the event's battles are
// won, so a test can go straight to the prizes. The constructor changes the live record after the
// base has set the game up.
struct RewardsGame : OutbreakGame {
    // As if he had won so many battles there.
    explicit RewardsGame(int battles) {
        DSystem::instance()->userData->EST_battleCompleted.Init({1, battles});
        DSystem::instance()->userData->playerName = "Nora";
        // Puts the record into the store at once, so a restart finds the won battles there too.
        DSystem::instance()->SaveGameLocal();
    }

    // gameMoney() answers for the space he is in, so call this on the normal map. Only the sum of
    // copies counts: boxes that drew other cards, but as many, still compare equal.
    static std::string Holdings() {
        int copies = 0;
        for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard())
            copies += card.Quantity;
        return engine::Format("{0} cash, {1} gold, {2} copies", DSystem::instance()->gameMoney(),
                              DSystem::instance()->payMoney(), copies);
    }
};

}  // namespace

TEST(OutbreakRewards, ArePaidOnceAndTheNextEventBeginsAfresh) {
    RewardsGame game(16);
    DSystem& me = *DSystem::instance();
    game.Enter();
    // Given inside the event, so this cash and the gun level below are the event's own and must be
    // gone when the next one begins.
    me.AddGameMoney(5000, TradeFeature::Unknown);
    me.userData->EST_gunLevel = 4;
    game.Leave();
    // Read after Leave(), when gameMoney() means the normal cash again, and before any prize is
    // paid.
    const auto gold = me.payMoney(), cash = me.gameMoney();
    const float multiplier = EventShortTimePrize::CashMultiplierNow();
    game.SkipTime();
    ASSERT_EQ(game.Now(), State::CollectReward);
    CollectOutbreak(game);
    WaitForOutbreak(game, State::WatingToNextEvent);
    game.GoToMap();
    // Lower bounds, so other prizes may add to them. With a multiplier of 2 the cash must grow by
    // at least 3000.
    EXPECT_GE(me.payMoney(), gold + 15 + 5) << "the third milestone, and the last rank";
    EXPECT_GE(me.gameMoney(), cash + static_cast<std::int64_t>(1500 * multiplier));
    // The won battles are cleared by the payment already, not only when the next event starts.
    EXPECT_EQ(me.userData->EST_battleCompleted.Max(), 0);

    game.SkipTime();
    WaitForOutbreak(game, State::InNormalSpaceEvent);
    game.Enter();
    EXPECT_EQ(me.gameMoney(), 0);
    EXPECT_EQ(me.userData->GunLevel(), 1);
    EXPECT_EQ(me.userData->HighestMissionWonId(), 0);
}

TEST(OutbreakRewards, AreNeitherLostNorDoubledByAKill) {
    RewardsGame game(16);
    game.SkipTime();
    // Each flush is a state that a kill could leave behind, so each one is played on from below.
    const auto stores = game.FlushesDuring([&] { CollectOutbreak(game), OpenOwedBoxes(game); });
    const std::string paid = game.Holdings();
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.GoToMap();
        // An early store still has its prizes to collect, a late one has them paid, so either
        // state may come.
        game.RunUntil(
            [&] { return game.Now() == State::CollectReward || game.Now() == State::WatingToNextEvent; },
            "the event's end");
        // A kill after the payment can leave boxes owed. They are opened here, and the second call
        // opens those from a collection made just now.
        OpenOwedBoxes(game);
        if (game.Now() == State::CollectReward) CollectOutbreak(game);
        OpenOwedBoxes(game);
        EXPECT_EQ(game.Holdings(), paid);
    }
}

// A visit on a wrong date is past the event's end, or before its beginning.
class WrongDate : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(DaysAhead, WrongDate, testing::Values(10, -10));

TEST_P(WrongDate, TakesNothingOfTheOutbreakAndPaysItOnce) {
    RewardsGame game(16);
    game.Enter();
    // Reads the space he is in, so it is called only inside the event: before Leave() and after
    // the later Enter().
    const auto held = [] {
        auto& user = *DSystem::instance()->userData;
        return engine::Format("{0} cash, {1} won, boosted {2}, cards {3}, gun {4}",
                              DSystem::instance()->gameMoney(), user.HighestMissionWonId(),
                              EventShortTimeEnergyController::instance()->IsBoosted(),
                              CardSystemController::Instance()->DicActiveCard().size(), user.GunLevel());
    };
    DSystem::instance()->AddGameMoney(5000, TradeFeature::Unknown);
    DSystem::instance()->userData->EST_gunLevel = 4;
    EventShortTimeEnergyController::instance()->OnBoostSuccess();
    CardSystemController::Instance()->GetNewCard(1, 3);
    const std::string before = held();
    game.Leave();

    const auto pass = engine::TimeSpan::FromDays(GetParam());
    engine::WallClock::Advance(pass);
    game.Restart();
    game.GoToMap();
    WaitForOutbreak(game, State::CollectReward);
    CollectOutbreak(game);
    OpenOwedBoxes(game);
    const std::string paid = game.Holdings();

    // Takes back the same span, so the clock is within the event again and his things there must
    // be as he left them.
    engine::WallClock::Advance(-pass);
    game.RestartAndArrive();
    game.Enter();
    EXPECT_EQ(held(), before);
    game.Leave();
    game.SkipTime();
    CollectOutbreak(game);
    OpenOwedBoxes(game);
    // The true end has come now, but the prizes were paid on the wrong date and must not come
    // twice.
    EXPECT_EQ(game.Holdings(), paid);
}

TEST(OutbreakRewards, OfItsSecondFormAreForTheBossesHeHasBeaten) {
    OutbreakGame game(2);
    // Two battles are won, so the next is the third. It brings the count to 1, and the fourth
    // leaves it there.
    DSystem::instance()->userData->EST_battleCompleted.Init({1, 2});
    game.Enter();
    game.WinNextBattle();  // the first boss's
    EXPECT_EQ(EventShortTimeController::GetMilestoneCount(), 1);
    game.WinNextBattle();
    EXPECT_EQ(EventShortTimeController::GetMilestoneCount(), 1);
}

// At home one card of them ends the chance of another.
TEST(OutbreakRewards, AnUltraBoxMayHoldSeveralLegends) {
    constexpr int kUltra = 7, kBoxes = 50;
    for (const int form : {1, 2, 3}) {
        OutbreakGame game(form);
        game.Enter();
        const BoxItemData box =
            BoxGachaManager::GenerateNewBoxData(kUltra, 0, BoxEarnLocation::EVENTSHORTTIME, 1);
        int legends = 0;
        for (int i = 0; i < kBoxes; ++i)
            for (const auto& [id, count] : BoxGachaManager::Roll(box))
                if (ConfigManager::instance()->ConfigCard()->GetConfigById(id)->CardRarity ==
                    CardRarity::Legendary)
                    legends += count;
        // More than 50 legendary copies from 50 rolls means that at least one box held two or
        // more.
        EXPECT_GT(legends, kBoxes) << "form " << form;
    }
}

TEST(OutbreakRewards, TheBoardMarksThePlayersOwnRow) {
    RewardsGame game(16);
    game.Enter();
    game.Play("tap EventRankIcon\nwait 1 seconds\ntap btnTabLeaderBoard\nwait 2 seconds");
    int own = 0;
    const auto rows = engine::FindAll<RankUI>();
    // IsActive() adds 0 or 1, so the sum is the number of framed rows. Two marked rows would give
    // 2 and fail.
    for (const auto& row : rows) own += row->Object().Find("frame")->IsActive();
    EXPECT_EQ(rows.size(), 14u);
    EXPECT_EQ(own, 1);
}

}  // namespace Orvale::test
