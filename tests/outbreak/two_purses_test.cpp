// What costs in one of his two games gives in the same one.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <string>

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/skin_sources.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tests/support/outbreak.h"
#include "tests/support/quests.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using Amounts = std::map<std::string, std::int64_t>;

constexpr StoredDate kSubscribersDay{{{"vip_subscription_last_reward_received", Space::Normal}},
                                     StoredDate::Form::Json};

std::int64_t SkinsIn(const auto& gunSkinData) {
    std::int64_t skins = 0;
    for (const auto& [gun, owned] : gunSkinData)
        for (int skin = 1; skin < 90; ++skin) skins += owned.isOwnSkin(skin);
    return skins;
}

void AddQuests(Amounts& all, const std::string& where, const std::vector<DailyQuestData>& quests) {
    for (const DailyQuestData& quest : quests) {
        all[where + " quests done"] += quest.status != DailyQuestStatus::NEW;
        all[where + " quests claimed"] += quest.status > DailyQuestStatus::DONE;
    }
}

// Both purses, and all marks of what he has had.
Amounts Held() {
    const auto& user = *DSystem::instance()->userData;
    Amounts all{{"gold", DSystem::instance()->payMoney()},
                {"home cash", user.gameMoney},
                {"home skins", SkinsIn(user.gunSkinData)},
                {"raid tickets", user.raidBossTicket},
                {"day begun", engine::SettingsStore::GetInt("dailyBonusDayBegun")},
                {"subscriber's day",
                 kSubscribersDay.Get().value_or(engine::DateTime()).Ticks() / engine::TimeSpan::kDay},
                {"event cash", user.EST_gameMoney},
                {"event skins", SkinsIn(user.EST_gunSkinData)},
                {"event tickets", user.EST_WheelTicket}};
    for (const auto* wheel : EventLiveOpsController::Instance->ProgressOfAll<EventLiveOpsLuckyWheelData>())
        all["prizes of a wheel"] += std::ssize(wheel->ListIDCollected);
    AddQuests(all, "home", user.dailyQuestDataMain);
    AddQuests(all, "event", user.EST_dailyQuestData);
    return all;
}

Amounts ChangesOf(const std::function<void()>& action) {
    const Amounts before = Held();
    action();
    Amounts changes;
    for (const auto& [name, amount] : Held())
        if (amount != before.at(name)) changes[name] = amount - before.at(name);
    return changes;
}

}  // namespace

// They all lead into the normal game.
TEST(TwoPurses, NoSkinLeadsOutOfTheOutbreaksArmoury) {
    OutbreakGame game(
        1, R"({"BattleCompleted": "1|33|", "highestMissionWonId": 33, "first_time_unlock_elo": 0})");
    game.RunUntil([] { return EventLiveOpsController::Instance->IsActivated(); }, "the events");
    const auto openWays = [] {
        return std::ranges::count_if(*ConfigManager::instance()->configSkinForSale(), [](const auto* skin) {
            const auto way = SkinSources::WayTo(*skin);
            return way && way->isOpen;
        });
    };
    EXPECT_GT(openWays(), 0);
    game.Enter();
    EXPECT_EQ(openWays(), 0);
    const auto changes = ChangesOf([&] {
        game.Play(
            "tap ShopIcon\nwait 1 seconds\ntap Looks/Blaster_30\nwait 0.5 seconds\ntap UseLook\nwait 1 "
            "seconds");
    });
    EXPECT_EQ(changes, Amounts());
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_WeaponShopView>()) << game.Whereabouts();
}

TEST(TwoPurses, ACollectionThatIsDoneAtHomeStaysMarkedAfterAVisit) {
    OutbreakGame game;
    for (const char* gun : {"Blaster", "AK47", "XM1014", "M1911"}) {
        DSystem::instance()->UnlockGunByEvent(gun, 0);
        DSystem::instance()->UnlockGunSkinOnly(gun, 1, false);
    }
    SkinCollectionController::CheckCollections();
    ASSERT_TRUE(SkinCollectionController::Instance->HaveCompletedSkinCollection());
    game.Enter();
    DSystem::instance()->AddGameMoney(1'000'000, TradeFeature::Unknown);
    game.Play("tap ShopIcon\nwait 1 seconds\ntap Upgrade\nwait 1 seconds\ntap backBtn\nwait 1 seconds");
    EXPECT_EQ(DSystem::instance()->userData->EST_gunLevel, 2);
    game.Leave();
    EXPECT_TRUE(SkinCollectionController::Instance->HaveCompletedSkinCollection());
}

// He has gone there while it was open.
TEST(TwoPurses, AnOfferFromHomeEndsThere) {
    OutbreakGame game;
    PromotionSystem& offers = *PromotionSystem::instance();
    offers.CheckUnlockPromotionPacks();
    const std::string deal = offers.NextDealOfTheDay();
    ASSERT_FALSE(deal.empty());
    offers.ForceShowPopUp(deal);
    game.Run(1);
    ASSERT_TRUE(Popup_PromotionPackView::Live());
    game.Event().OnEventIconClick();
    game.Event().OnBtnExploreClick();
    game.Play(
        "wait 1 seconds\ntap OnCloseEventFirstShow\nwait 1 seconds\ntap OnButtonCloseClick\nwait 1 seconds");
    EXPECT_FALSE(Popup_PromotionPackView::Live());
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_WorldMapView>()) << game.Whereabouts();
}

TEST(TwoPurses, QuestsThatAreDoneWaitUntilTheyAreClaimed) {
    OutbreakGame game(2);
    DailyQuestManager::SetSelectedDailyQuest(1);
    game.Enter();
    FinishQuests(8);
    Amounts due{{"event quests claimed", 8}, {"event tickets", DailyQuestManager::GOLD_FINISH_ALL_QUEST()}};
    for (const DailyQuestData& quest : QuestsOfToday()) {
        due["event cash"] += quest.rewardMoney;
        due["event tickets"] += quest.rewardGold;
    }
    engine::WallClock::Advance(engine::TimeSpan(engine::TimeSpan::kHour));
    const auto changes = ChangesOf([&] {
        game.Play("tap QuestIcon\nwait 1 seconds");
        for (int quest = 0; quest < 8; ++quest) game.Play("tap btnClaim\nwait 1 seconds");
        game.Play("tap btnClaimAll\nwait 1 seconds");
    });
    EXPECT_EQ(changes, due);
    engine::WallClock::Advance(engine::TimeSpan(engine::TimeSpan::kHour));
    EXPECT_EQ(ChangesOf([&] { game.Run(1); }),
              (Amounts{{"event quests done", -8}, {"event quests claimed", -8}}));
    EXPECT_EQ(DailyQuestManager::SelectedDailyQuest(), 1) << "the lists at home follow one another";
}

// A list of gifts is of the normal game, wherever it opens, but the map behind it is not.
TEST(TwoPurses, ASubscribersMidnightInTheOutbreakBeginsTheDayAtHome) {
    using Vip = VIPSubscriptionController;
    OutbreakGame game(2,
                      R"({"vip_subscription_expiry_utc": "\"2025-03-19T00:00:00\"", "skip_daily_gift": 0})");
    ClaimDailyGift(game);
    game.Play("wait for btnOk\nwait 1 seconds\ntap btnOk\nwait 3 seconds\ntap Continue\nwait 1 seconds");
    game.GoToMap();
    FinishQuests(1);
    game.Enter();
    DSystem::instance()->AddGameMoney(700, TradeFeature::Unknown);
    FinishQuests(8);
    const auto there = ChangesOf([&] {
        game.StartNextBattle();
        engine::WallClock::Advance(engine::TimeSpan(engine::TimeSpan::kDay));
        GiveUp(game);
        game.Play("wait for btnOk\nwait 5 seconds\ntap btnOk\nwait 5 seconds");
    });
    EXPECT_EQ(there, (Amounts{{"gold", Vip::RewardDailyGold},
                              {"raid tickets", Vip::RewardDailyRaidbossTicket},
                              {"subscriber's day", 1}}));
    EXPECT_EQ(engine::FindObject("lbcash")->Get<engine::Label>()->Text(), "700");
    const auto atHome = ChangesOf([&] {
        game.Leave();
        game.Play("wait for btnClaimGift\nwait 1 seconds");
    });
    EXPECT_EQ(atHome, (Amounts{{"day begun", 1}, {"home quests done", -1}}));
}

}  // namespace Orvale::test
