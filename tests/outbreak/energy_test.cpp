// The energy that the event's battles cost.
#include <gtest/gtest.h>

#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "shop/iap_manager.h"
#include "shop/promotions/promotion_system.h"
#include "tests/support/outbreak.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

EventShortTimeEnergyController& Energy() { return *EventShortTimeEnergyController::instance(); }

class EnergyGame : public OutbreakGame {
public:
    explicit EnergyGame(std::string_view entries = "{}") : OutbreakGame(1, entries) { Enter(); }

    void PassSeconds(int seconds) {
        RealTimeController& clock = *RealTimeController::Instance;
        clock.SetRealTimeTicks(clock.RealTimeTicks() + seconds * engine::TimeSpan::kSecond);
        Run(0.1f);
    }
    static void Spend(int count) {
        for (; count > 0; --count) ASSERT_TRUE(Energy().StartBattle());
    }
};

}  // namespace

TEST(OutbreakEnergy, ComesBackWithTimeUpToItsMost) {
    EnergyGame game;
    EXPECT_EQ(Energy().GetEnergyString(), "10/10");
    game.PassSeconds(5000);
    game.Spend(1);
    game.PassSeconds(890);
    EXPECT_EQ(Energy().CurEnergy(), 9) << "the time with all of it gives nothing";
    game.PassSeconds(10);
    EXPECT_EQ(Energy().CurEnergy(), 10);
    game.Spend(7);
    game.PassSeconds(2 * 900 + 300);
    EXPECT_EQ(Energy().CurEnergy(), 5);
    game.PassSeconds(890);
    EXPECT_EQ(Energy().CurEnergy(), 5) << "a part of the time is lost";
    game.PassSeconds(86'400);
    EXPECT_EQ(Energy().CurEnergy(), 10);
    Energy().OnBoostSuccess();
    game.Spend(1);
    game.PassSeconds(721);
    EXPECT_EQ(Energy().CurEnergy(), 10);
}

TEST(OutbreakEnergy, ComesBackWhileTheGameIsClosed) {
    EnergyGame game;
    game.Spend(7);
    const auto store = game.StoreIfClosed();
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(2 * 900 + 400));
    game.RestartFrom(store);
    game.Arrive();
    game.Enter();
    EXPECT_EQ(Energy().CurEnergy(), 5);
}

TEST(OutbreakEnergy, WithoutItNoBattleBegins) {
    EnergyGame game;
    game.Spend(9);
    game.WinNextBattle();
    EXPECT_EQ(Energy().CurEnergy(), 0);
    EXPECT_FALSE(Energy().StartBattle());
    game.Play("tap Mission 2\nwait 0.6 seconds\ncall MissionInfoView.OnButtonForceStart\nwait 1 seconds");
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_MAP);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Popup_EST_EnergyView>());
}

TEST(OutbreakEnergy, MoreOfItHasItsPriceAndItsMost) {
    EnergyGame game(R"({"payMoney": "160"})");
    game.Spend(1);
    for (const char* left : {"(3/3)", "(2/3)", "(1/3)"}) {
        EXPECT_EQ(Energy().GetAdsStatus(), left);
        Energy().OnAdsRewarded();
    }
    EXPECT_EQ(Energy().CurEnergy(), 15) << "more than comes back by itself";
    EXPECT_FALSE(Energy().GetAdsEnable());
    game.PassSeconds(86'400);
    EXPECT_TRUE(Energy().GetAdsEnable());

    for (const int price : {50, 100}) {
        EXPECT_EQ(Energy().GetGoldRefill(), price);
        Energy().OnGoldRefill();
    }
    EXPECT_EQ(Energy().CurEnergy(), 35);
    EXPECT_EQ(DSystem::instance()->payMoney(), 10);
    game.Play("tap AddEnergy\nwait 1 seconds\ntap GoldPrice\nwait 1.5 seconds");
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_ShopBankView>()) << "he is short of gold";
    EXPECT_EQ(Energy().CurEnergy(), 35);
}

TEST(OutbreakEnergy, ABoughtBoostLastsForTheEvent) {
    EnergyGame game;
    const auto buy = [&](const std::string& outcome) {
        game.RunUntil(IAPManager::IsInitialized, "the store");
        game.Play("set Store.outcome " + outcome +
                  "\ntap AddEnergy\nwait 1 seconds\ntap BoostPrice\nwait 2 seconds");
        game.RestartAndArrive();
        game.Enter();
        return Energy().IsBoosted();
    };
    EXPECT_FALSE(buy("Cancelled"));
    EXPECT_TRUE(buy("Bought"));
    game.Play("tap AddEnergy\nwait 1 seconds");
    EXPECT_TRUE(engine::FindObject("BoostActivated"));
}

// Half an hour before the end it would bring none.
TEST(OutbreakEnergy, IsSoldFasterWhileThatCanStillBringTen) {
    EnergyGame game;
    game.Spend(10);
    const auto leaveHours = [&](double hours) {
        game.PassSeconds(static_cast<int>(static_cast<double>(game.Event().Remainingtime()) - hours * 3600));
        while (Energy().CurEnergy() > 0) Energy().StartBattle();
    };
    for (const auto& [hours, isSold] : {std::pair(30.0, true), {10.1, true}, {9, false}, {0.5, false}}) {
        SCOPED_TRACE(hours);
        leaveHours(hours);
        const auto packs = PromotionSystem::instance()->GetLivePromos();
        EXPECT_EQ(std::ranges::count(packs, Energy().RefillSKU, &PromotionSystem::Pack::sku), isSold);
        game.Play("tap AddEnergy\nwait 1 seconds");
        EXPECT_EQ(static_cast<bool>(engine::FindObject("BoostPrice")), isSold);
        game.Play("back\nwait 1 seconds");
    }
}

TEST(OutbreakEnergy, IsOfferedOnlyToWhoHasTimeToSpendIt) {
    EnergyGame game;
    for (const auto& [seconds, isOffered] : {std::pair(100, true), {80, false}}) {
        game.PassSeconds(static_cast<int>(game.Event().Remainingtime()) - seconds);
        while (Energy().CurEnergy() > 0) Energy().StartBattle();
        EXPECT_EQ(!EventShortTimeBattleController::HasEnoughEnergy(), isOffered) << seconds;
    }
}

}  // namespace Orvale::test
