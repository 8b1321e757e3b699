// The live-ops events as a player of mission 32 and on meets them: day by day, over restarts, and by their
// odds.
#include <gmock/gmock.h>

#include <set>

#include "config/tables/liveops/config_event_live_ops_local.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/services/store.h"
#include "engine/services/time_service.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/save/data_pack.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/exchange_spin/elo_exchange_spin_controller.h"
#include "liveops/exchange_spin/elo_exchange_spin_view.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "liveops/list/event_live_ops_view.h"
#include "liveops/lucky_wheel/elo_lucky_wheel_controller.h"
#include "liveops/lucky_wheel/elo_lucky_wheel_view.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "liveops/lucky_wheel/pop_up_elo_lucky_wheel_intro.h"
#include "liveops/real_time_controller.h"
#include "liveops/step_up/step_up_event.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_view.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/iap_manager.h"
#include "shop/money_button.h"
#include "terms/quest_type.h"
#include "tests/support/battles.h"
#include "tests/support/on_map.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using Events = EventLiveOpsController;
using testing::ElementsAre;

class LiveOps : public testing::Test {
protected:
    void WaitForEvents() {
        game.GoToMap();
        game.RunUntil([] { return Events::Instance && Events::Instance->IsActivated(); }, "the events");
    }

    std::vector<EventID> Running() {
        std::vector<EventID> kinds;
        for (const auto& event : Events::Instance->ListEventLiveOpsActivated)
            kinds.push_back(event.EventLiveOpsType);
        return kinds;
    }

    // As a developer's command does.
    template <class Data>
    Data& Begin(const std::string& event) {
        WaitForEvents();
        Events::Instance->BeginLocalEvent(event);
        game.RunUntil(
            [&] { return Events::Instance->IsActivated() && Events::Instance->ProgressOf<Data>(event); },
            event);
        Events::Instance->CurEventName = event;
        return *Events::Instance->ProgressOf<Data>(event);
    }

    RealGame game{"events"};
};

TEST_F(LiveOps, ComeAndGoByTheirSchedule) {
    using enum EventID;
    WaitForEvents();
    const std::pair<int, std::vector<EventID>> days[] = {
        {0, {EVENT_LUCKY_WHEEL, EVENT_STEP_UP_PURCHASE, EVENT_GACHA_BOX}},
        {3, {EVENT_LUCKY_WHEEL, EVENT_STEP_UP_PURCHASE, EVENT_WHEEL_OF_FORTUNE, EVENT_GACHA_BOX}},
        {6, {EVENT_WHEEL_OF_FORTUNE, EVENT_GACHA_BOX, EVENT_EXCHANGE_SPIN}},
        {10, {EVENT_LUCKY_WHEEL, EVENT_STEP_UP_PURCHASE, EVENT_GACHA_BOX, EVENT_EXCHANGE_SPIN}}};
    int today = 0;
    for (const auto& [day, kinds] : days) {
        RealTimeController::Instance->SetCheatTime((day - std::exchange(today, day)) * 86'400 +
                                                   (day ? 0 : 60));
        game.RunUntil([] { return Events::Instance->IsActivated(); }, "the day's events");
        EXPECT_EQ(Running(), kinds) << "day " << day;
    }
    EXPECT_TRUE(Events::Instance->CountdownEnd()) << "the endless box does not count";
}

TEST_F(LiveOps, WaitForMissionThirtyTwo) {
    RealGame earlier("events", R"({"BattleCompleted": "1|31|", "highestMissionWonId": 31})");
    earlier.GoToMap();
    earlier.Run(3);
    EXPECT_TRUE(Events::Instance->ListEventLiveOpsActivated.empty());
    EXPECT_FALSE(Events::Instance->EventIcon->Object().IsActive());
}

TEST_F(LiveOps, ComeAlsoWhenTheyOpenedOnAWrongDate) {
    const auto wrongBy = engine::TimeSpan::FromDays(2000);
    engine::WallClock::Advance(wrongBy);
    WaitForEvents();
    engine::WallClock::Advance(-wrongBy);
    game.Restart();
    WaitForEvents();
    EXPECT_THAT(Running(), testing::Contains(EventID::EVENT_LUCKY_WHEEL));
}

TEST_F(LiveOps, KeepAsideWhatTheyCannotRead) {
    WaitForEvents();
    auto store = game.StoreIfClosed();
    store["ELO_Data"] = R"([{"Item1": 5, "Item2": "no record"}, {"Item1": 8,
        "Item2": "{\"EventName\": \"Old\", \"Level\": 7}"}])";
    game.RestartFrom(store);
    game.ExpectError("Error load data EVENT_LUCKY_WHEEL");
    game.ExpectError("Data: ");
    WaitForEvents();
    EXPECT_EQ(Events::Instance->ProgressOf<EventLiveOpsGachaBoxData>("Old")->Level, 7);
    EXPECT_THAT(engine::SettingsStore::GetText("ELO_Data_damaged"), testing::HasSubstr("no record"));
}

// As the day's quests do.
TEST_F(LiveOps, KeepWhatABattleCountsHoweverItEnds) {
    constexpr auto kWheel = "Default_WheelOfFortune_New_User_1";
    constexpr int kKills = engine::Index(DailyQuestType::KillZombies);
    Begin<EventLiveOpsWheelOfFortuneData>(kWheel);
    const auto begun = game.StoreIfClosed();
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"closed", [&] { game.Restart(); }},
        {"given up, then closed", [&] { GiveUp(game), game.Restart(); }},
        {"given up, then killed", [&] { GiveUp(game), game.RestartFrom(game.Flushes().back()); }}};
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        game.RestartFrom(begun);
        WaitForEvents();
        game.StartBattle(34);
        for (int kill = 0; kill < 3; ++kill)
            ELOWheelOfFortuneController::instance()->Counter(DailyQuestType::KillZombies);
        end();
        WaitForEvents();
        const auto& wheel = *Events::Instance->ProgressOf<EventLiveOpsWheelOfFortuneData>(kWheel);
        EXPECT_EQ(wheel.QuestProgress.at(kKills), 3);
    }
}

TEST_F(LiveOps, AreThoseOfABackupOnceItIsPutInPlace) {
    const auto opened = [] {
        return Events::Instance->ProgressOf<EventLiveOpsLuckyWheelData>("Default_LuckyWheel_New_User_1")
            ->ListIDCollected.size();
    };
    WaitForEvents();
    const auto before = opened();
    const DataPack backup = DataPack::Pack();
    Events::Instance->ProgressOf<EventLiveOpsLuckyWheelData>("Default_LuckyWheel_New_User_1")
        ->ListIDCollected.clear();
    Events::Save();
    backup.UnPack();
    game.Restart();
    WaitForEvents();
    EXPECT_EQ(opened(), before);
}

TEST_F(LiveOps, GiveWhatAnAdHasPaidInAnotherRun) {
    Begin<EventLiveOpsStepUpPurchaseData>("Default_StepUpPurchase_New_User_1");
    ELOStepUpPurchaseController::OnStartWatchAds(1);
    game.Restart();
    game.GoToMap();  // its tables are not there yet
    const int tickets = DSystem::instance()->userData->luckySpinnerTicket;
    ELOStepUpPurchaseController::ReclaimWatchAds();
    ELOStepUpPurchaseController::ReclaimWatchAds();
    EXPECT_EQ(DSystem::instance()->userData->luckySpinnerTicket, tickets + 2);
}

TEST_F(LiveOps, GrantAProductWithoutItsTables) {
    constexpr auto kPack = "com.pellix.blazmora.vovadez.elo.lucky.form2.ticket.pack2";
    Begin<EventLiveOpsWheelOfFortuneData>("Default_WheelOfFortune_New_User_1");
    EventOffer{.EventName = Events::Instance->CurEventName, .Tickets = 10}.Note(kPack);
    engine::SettingsStore::Flush();
    game.Restart();
    game.GoToMap();
    EXPECT_TRUE(Events::KnowsProduct(kPack));
    Trade{}.Make([&] { Events::ClaimIAP(kPack); });
    EXPECT_EQ(
        Events::Instance->ProgressOf<EventLiveOpsWheelOfFortuneData>("Default_WheelOfFortune_New_User_1")
            ->RemainTicket,
        10);
}

TEST_F(LiveOps, TheWheelCountsWhatHappensBeforeItsScreenIsOpened) {
    using enum DailyQuestType;
    const auto& data = Begin<EventLiveOpsWheelOfFortuneData>("Default_WheelOfFortune_New_User_1");
    for (const DailyQuestType type : {KillBoss, Headshot, Login}) {
        ELOWheelOfFortuneController::instance()->Counter(type);
        EXPECT_EQ(data.QuestProgress.at(engine::Index(type)), 1) << engine::ToText(type);
    }
    GUIManager::instance()->ShowView<Screen_ELO_WheelOfFortuneView>();
    game.Run(1);
    for (const DailyQuestType type : {KillBoss, Headshot, Login})
        EXPECT_EQ(data.QuestProgress.at(engine::Index(type)), 1) << engine::ToText(type);
}

TEST_F(LiveOps, TheWheelSellsNoTicketsThatNothingIsLeftFor) {
    auto& data = Begin<EventLiveOpsWheelOfFortuneData>("Default_WheelOfFortune_New_User_1");
    const auto all = Events::CurrentConfig<ELOConfigWheelOfFortune>()->Progress(data).all;
    const auto packsSold = [&](int left, int tickets) {
        data.SpinHistory = {static_cast<int>(all) - left};
        data.RemainTicket = tickets;
        GUIManager::instance()->ShowView<Popup_ELO_WheelOfFortuneShopTicketView>();
        game.Run(1);
        std::vector<bool> sold;
        for (const auto& pack : engine::FindAll<ELO_WheelOfFortuneTicketPack>())
            sold.push_back(pack->Object().GetBelow<MoneyButton>()->Button().IsInteractable());
        game.Play("back\nwait 1 seconds");
        return sold;
    };
    EXPECT_THAT(packsSold(20, 0), ElementsAre(true, true, true));  // of 3, 10 and 20 tickets
    EXPECT_THAT(packsSold(20, 1), ElementsAre(true, true, false));
    EXPECT_THAT(packsSold(2, 0), ElementsAre(true, false, false)) << "there is no smaller one";
    EXPECT_THAT(packsSold(2, 2), ElementsAre(false, false, false));
}

TEST_F(LiveOps, AWheelGreetsHimOnceAndNotWhenHeHasItsSkins) {
    WaitForEvents();
    const auto greetings = [&] {
        std::vector<std::string> wheels;
        for (int visit = 0; visit < 6; ++visit) {
            auto store = game.StoreIfClosed();
            store["skip_offers"] = 0;
            game.RestartFrom(store);
            WaitForEvents();
            game.Run(3);
            for (int offer = 0; offer < 3; ++offer) {
                if (GUIManager::instance()->IsCurrentView<Popup_ELO_LuckyWheelIntroView>())
                    wheels.push_back(
                        (*PopUp_ELO_LuckyWheelIntro::map_PopUp_ELO_LuckyWheelIntroObject)->eventName);
                game.Play("back\nwait 1.5 seconds");
            }
            engine::WallClock::Advance(engine::TimeSpan::FromDays(2));
        }
        return wheels;
    };
    const auto store = game.StoreIfClosed();
    EXPECT_THAT(greetings(), ElementsAre("Default_LuckyWheel_New_User_1", "Default_LuckyWheel_New_User_2"));
    game.RestartFrom(store);
    WaitForEvents();
    for (const auto& wheel : ListEventLuckyWheelActivated())
        for (const std::string* skin :
             Events::Instance->ConfigOf<ELOConfigLuckyWheel>(wheel.EventName)->Skins()) {
            const auto name = engine::Split(*skin, "_");
            DSystem::instance()->UnlockGunSkinOnly(name[0], engine::ParseInt(name[1]).value(), false);
        }
    EXPECT_TRUE(greetings().empty());
}

// ---- A skin that he has

TEST_F(LiveOps, TheLuckyWheelPaysGoldForASkinThatHeHas) {
    auto& data = Begin<EventLiveOpsLuckyWheelData>("Default_LuckyWheel_New_User_1");
    data.ListIDCollected = {0, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};
    data.IsRemind = data.IsShowed = true;
    DSystem::instance()->UnlockGunSkinOnly("AK47", 30, false);
    const std::int64_t gold = DSystem::instance()->payMoney();
    const int price = ELOLuckyWheelController::PriceOfSpin().value();
    GUIManager::instance()->ShowView<Screen_ELO_LuckyWheelView>();
    game.Run(1);
    const auto slot = [] {
        return engine::FindAll<ELO_LuckyWheelContent>().at(1)->Object().GetBelow<RewardCell>();
    };
    EXPECT_TRUE(Shows(slot()->Object(), "100")) << "before he pays";
    game.Play("tap BtnSpin\nwait 4 seconds\ntap OnBtnSkipClick\nwait 2 seconds");
    EXPECT_EQ(DSystem::instance()->payMoney(), gold - price + 100);
    EXPECT_TRUE(Shows(slot()->Object(), RewardCell::NameOf({.kind = Prize::Kind::Skin, .item = "AK47_30"})));
}

TEST_F(LiveOps, AStepGivesItsGoldBackForASkinThatHeHas) {
    auto& data = Begin<EventLiveOpsStepUpPurchaseData>("Default_StepUpPurchase_New_User_1");
    data.ListIDCollected = {0, 1, 2, 3, 4};
    DSystem::instance()->UnlockGunSkinOnly("Blaster", 30, false);
    const std::int64_t gold = DSystem::instance()->payMoney();
    ASSERT_TRUE(ELOStepUpPurchaseController::GetStepUpPurchaseReward(5, {}, Price::Gold(60)));
    EXPECT_EQ(DSystem::instance()->payMoney(), gold);
}

TEST_F(LiveOps, TheGachaBoxPaysGoldToWhoHasAllItsSkins) {
    WaitForEvents();
    Events::Instance->CurEventName =
        Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_GACHA_BOX)->EventName;
    for (const auto* skin : *ELOGachaBoxController::config()->ConfigELOGachaBoxRateSkin) {
        const auto name = engine::Split(skin->picName, "_");
        DSystem::instance()->UnlockGunSkinOnly(name[0], engine::ParseInt(name[1]).value(), false);
    }
    ELOGachaBoxController::IsCheatRate() = true;
    ELOGachaBoxController::CheatRateGachaBox() = {0, 0, 0, 0, 1};
    ASSERT_TRUE(ELOGachaBoxController::instance()->Open(1));
    EXPECT_THAT(OwedPrizes::All(), ElementsAre(testing::Field(&Prize::amount, 100)));
}

// ---- The end of an event takes nothing away

TEST_F(LiveOps, PayOnTheMapWhatASpinHasWonBeforeTheEnd) {
    constexpr auto kExchange = "Default_ExchangeSpin_New_User_1";
    Begin<EventLiveOpsExchangeSpinData>(kExchange).IsRemind = true;
    for (auto* reward : *Events::CurrentConfig<ELOConfigExchangeSpin>()->ConfigELOExchangeSpinRewards)
        reward->Rate = reward->Type == ItemType::GOLD;  // ten times 8
    GUIManager::instance()->ShowView<Screen_ELO_ExchangeSpinView>();
    game.Play("wait 1 seconds\ntap toggleSkipAnimation\ntap btnSpin10\nwait 1 seconds");
    const std::int64_t gold = DSystem::instance()->payMoney();
    const auto store = game.StoreIfClosed();
    const auto expectGold = [&] {
        game.RunUntil([] { return !OwedPrizes::All().empty(); }, "what he is owed");
        game.RunUntil([] { return OwedPrizes::All().empty(); }, "the gold");
        game.Run(3);
        EXPECT_EQ(DSystem::instance()->payMoney(), gold + 80);
    };

    game.Play("call TimeService.PassDays 20\nwait 2 seconds\ntap OKBackkey\nwait 1 seconds");
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_WorldMapView>());
    expectGold();

    game.RestartFrom(store);
    game.GoToMap();
    expectGold();
}

TEST_F(LiveOps, KeepTicketsThatArePaidForAfterTheEndForTheNextWheel) {
    constexpr auto kPack = "com.pellix.blazmora.vovadez.elo.lucky.form2.ticket.pack2";
    constexpr int kOverText = 10696, kWaitsText = 10698;
    const auto goOnAfter = [&](int days) {
        engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
        game.Restart();
        WaitForEvents();
        game.RunUntil(IAPManager::IsInitialized, "the store");
    };
    const auto says = [&](int text) {
        game.Run(3);
        const bool isSaid = DMessageBox::instance()->IsMessageBoxShowing() &&
                            Shows(DMessageBox::instance()->Object(), DUtil::GetString(text));
        DMessageBox::instance()->Hide();
        return isSaid;
    };
    const auto buy = [&](const std::string& wheel) {
        engine::Store::Current().outcome = engine::TestPurchase::LeftOpen;
        Events::Purchase(kPack, 2.99f, {.EventName = wheel, .Tickets = 10});
    };
    const auto wheelNow = [] {
        return Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_WHEEL_OF_FORTUNE);
    };
    WaitForEvents();
    goOnAfter(4);
    ASSERT_TRUE(wheelNow());
    const std::string first = wheelNow()->EventName;
    buy(first);
    says(0);
    goOnAfter(6);
    ASSERT_FALSE(wheelNow());
    engine::Store::Current().PayOpenOrders();
    EXPECT_TRUE(says(kWaitsText));
    EXPECT_FALSE(says(kWaitsText)) << "he knows it now";
    buy(first);
    EXPECT_TRUE(says(kOverText));
    EXPECT_EQ(engine::Store::Current().Orders().size(), 1u);
    goOnAfter(6);
    ASSERT_TRUE(wheelNow());
    game.Run(3);
    EXPECT_EQ(
        Events::Instance->ProgressOf<EventLiveOpsWheelOfFortuneData>(wheelNow()->EventName)->RemainTicket,
        10);
    EXPECT_TRUE(engine::Store::Current().Orders().empty());
}

TEST_F(LiveOps, GoOnAfterAVisitOnAWrongDate) {
    const auto visitAfter = [&](int days) {
        engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
        game.Restart();
        WaitForEvents();
        game.Run(3);
    };
    WaitForEvents();
    visitAfter(4);
    const auto running = Running();
    const auto tickets = [] {
        const auto* const wheel =
            Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_WHEEL_OF_FORTUNE);
        return wheel ? &Events::Instance->ProgressOf<EventLiveOpsWheelOfFortuneData>(wheel->EventName)
                            ->RemainTicket
                     : nullptr;
    };
    ASSERT_TRUE(tickets());
    *tickets() = 10;
    Events::Save();
    for (const int days : {40, -40, 2000}) {
        visitAfter(days);
        visitAfter(-days);
        EXPECT_EQ(Running(), running) << days;
        EXPECT_EQ(tickets() ? *tickets() : 0, 10) << days;
    }
}

// ---- Odds: many draws match what the screens show

template <class Draw>
std::array<float, 5> Shares(int draws, Draw draw) {
    std::array<float, 5> shares{};
    for (int i = 0; i < draws; ++i) shares[engine::Index(draw())] += 100 / static_cast<float>(draws);
    return shares;
}

TEST_F(LiveOps, DrawAsTheWheelOfFortuneShows) {
    auto& data = Begin<EventLiveOpsWheelOfFortuneData>("Default_WheelOfFortune_New_User_1");
    data.SpinHistory = {0, 3, 1, 0, 0, 0, 0, 0, 0, 0};
    auto& wheel = *ELOWheelOfFortuneController::instance();
    wheel.UpdateRewardRate();
    const auto& slots = *Events::CurrentConfig<ELOConfigWheelOfFortune>()->ConfigELOWheelOfFortuneDetail;
    const auto shares = Shares(20'000, [&] { return slots.GetConfigByID(wheel.GetIDNextReward())->Rarity; });
    for (std::size_t rarity = 0; rarity < shares.size(); ++rarity)
        EXPECT_NEAR(shares[rarity], wheel.RewardRate[rarity], 1.5f) << rarity;
}

TEST_F(LiveOps, DrawAsTheGachaBoxShows) {
    WaitForEvents();
    Events::Instance->CurEventName =
        Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_GACHA_BOX)->EventName;
    ELOGachaBoxController& box = *ELOGachaBoxController::instance();
    std::array<int, 5> drawn{};
    constexpr int kBatches = 120;
    for (int i = 0; i < kBatches; ++i) {
        DSystem::instance()->AddPayMoney(450, TradeFeature::Unknown);
        ELOGachaBoxController::data()->Level = 3;
        ELOGachaBoxController::data()->LevelProgress = 0;
        ASSERT_TRUE(box.Open(10));
        for (const auto& reward : ELOGachaBoxController::CachedRewards())
            ++drawn[engine::Index(reward.Rarity)];
        engine::SettingsStore::SetText("elo_gacha_box_cached_rewards", "[]");
    }
    for (int rarity = 0; rarity < 5; ++rarity)
        EXPECT_NEAR(static_cast<float>(drawn[rarity]) / (kBatches / 10.0f),
                    ELOGachaBoxController::GetRarityRate(Rarity{rarity}, 3), 5)
            << rarity;
}

TEST_F(LiveOps, TheBoxGrowsOnceItsCardsHaveBeenSeen) {
    WaitForEvents();
    const auto event = *Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_GACHA_BOX);
    auto& data = *Events::Instance->ProgressOf<EventLiveOpsGachaBoxData>(event.EventName);
    data.IsRemind = data.IsShowed = true;
    Events::Instance->CurEventName = event.EventName;
    EventLiveOpsView::Open(event);
    game.Run(1);
    data.LevelProgress =
        ELOGachaBoxController::config()->ConfigELOGachaBoxRate->GetConfigByLevel(data.Level)->LevelUpPoint -
        1;
    for (auto* reward : *ELOGachaBoxController::config()->ConfigELOGachaBoxDetail)
        reward->strRewardType = "CARD", reward->RewardID = "Common", reward->ParseData();
    DSystem::instance()->AddPayMoney(1'000, TradeFeature::Unknown);
    game.Play("tap btnPlayX1\nwait 1 seconds\ntap btnOpen\nwait 3 seconds\ntap btnClaim\nwait 3 seconds");
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>());
    for (int tap = 0; tap < 60 && Popup_BoxGachaView::Live(); ++tap)
        game.Play("tap 0.5 0.03\nback\nwait 0.3 seconds");
    game.Run(2);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Popup_ELO_GachaBoxLevelUpView>());
}

TEST_F(LiveOps, TheirListShowsEachSkinOnce) {
    Begin<EventLiveOpsExchangeSpinData>("Default_ExchangeSpin_New_User_1");
    game.Play("tap 21/EventIcon\nwait 1 seconds");
    for (const auto& row : engine::FindAll<EventLiveOpsContent>()) {
        std::set<const engine::Picture*> skins;
        for (const auto& image : row->Object().Find("rewardContainer")->GetAllBelow<engine::Image>())
            EXPECT_TRUE(skins.insert(image->ShownPicture().Get()).second);
    }
}

float PercentIn(const engine::SceneObject& object) {
    return engine::ParseReal<float>(engine::Split(object.GetBelow<engine::Label>()->Text(), "%")[0]).value();
}

TEST_F(LiveOps, DrawAsTheLuckyWheelShows) {
    WaitForEvents();
    const auto& wheel = *Events::GetActivatedConfigEventLiveOpsRecord(EventID::EVENT_LUCKY_WHEEL);
    Events::Instance->ProgressOf<EventLiveOpsLuckyWheelData>(wheel.EventName)->ListIDCollected = {3, 8};
    game.Play("tap 21/EventIcon\nwait 1 seconds\ntap ListELOContent 1\nwait 2 seconds");
    const auto shares = Shares(20'000, [] { return ELOLuckyWheelController::Draw().Rarity; });
    using enum Rarity;
    for (const auto& [label, rarity] :
         {std::pair("rates1", Mythical), {"rates2", Legendary}, {"rates3", Rare}, {"rates4", Common}})
        EXPECT_NEAR(shares[engine::Index(rarity)], PercentIn(*engine::FindObject(label)), 1.5f) << label;
}

TEST_F(LiveOps, DrawAsTheFullBoardOfTheExchangeShows) {
    auto& data = Begin<EventLiveOpsExchangeSpinData>("Default_ExchangeSpin_New_User_1");
    DSystem::instance()->AddPayMoney(100'000, TradeFeature::Unknown);
    constexpr int kSpins = 3'000;
    std::map<int, int> drawn;
    for (int spin = 0; spin < kSpins; ++spin) {
        data.RewardReceivedCount.clear();
        ASSERT_TRUE(ELOExchangeSpinController::Spin(1, 9));
        ++drawn[data.LastSpinRewards.at(0)];
        data.LastSpinRewards.clear();
    }
    data.RewardReceivedCount.clear();
    GUIManager::instance()->ShowView<Screen_ELO_ExchangeSpinView>();
    game.Play("wait 1.5 seconds\ntap btnRates\nwait 1 seconds");
    const auto lines = engine::FindAll<ELO_ExchangeSpinRewardRateItem>();
    const auto& rows = ELOExchangeSpinController::Config()->ConfigELOExchangeSpinRewards->records;
    ASSERT_EQ(lines.size(), rows.size());
    for (std::size_t i = 0; i < rows.size(); ++i)
        EXPECT_NEAR(100.0f * static_cast<float>(drawn[rows[i]->ID]) / kSpins,
                    PercentIn(*lines[i]->Object().Find("rate")), 3)
            << rows[i]->ID;
}

TEST_F(LiveOps, NeverDrawWhatIsUsedUp) {
    auto& data = Begin<EventLiveOpsExchangeSpinData>("Default_ExchangeSpin_New_User_1");
    DSystem::instance()->AddPayMoney(100'000, TradeFeature::Unknown);
    for (int spin = 0; spin < 60; ++spin) {
        ASSERT_TRUE(ELOExchangeSpinController::Spin(10, 89));
        EXPECT_FALSE(ELOExchangeSpinController::Spin(10, 89)) << "the last one is not claimed";
        data.LastSpinRewards.clear();
    }
    for (const auto* reward : *ELOExchangeSpinController::Config()->ConfigELOExchangeSpinRewards)
        if (reward->ReceiveTimes > 0)
            EXPECT_LE(data.RewardReceivedCount[reward->ID], reward->ReceiveTimes) << reward->ID;
}

TEST(ExchangeSpin, FillsItsBarBetweenMilestones) {
    ConfigELOExchangeSpinMilestoneRecord rows[3]{
        {.SpinRequire = 10}, {.SpinRequire = 30}, {.SpinRequire = 60}};
    const std::vector all{&rows[0], &rows[1], &rows[2]};
    for (const auto& [spins, share] : {std::pair(20, 0.25f), {45, 0.75f}, {61, 1.0f}})
        EXPECT_FLOAT_EQ(ELO_ExchangeSpinMilestoneItem::FillFraction(all, spins), share) << spins;
}

}  // namespace
}  // namespace Orvale::test
