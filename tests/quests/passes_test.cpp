// The three passes: seasons that come and go, and what they pay.
#include <gmock/gmock.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "engine/services/store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/server_config_manager.h"
#include "liveops/passes/battle_pass_banner_manager.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/reward_box.h"
#include "liveops/passes/screens/pass_banners.h"
#include "liveops/passes/screens/pass_track.h"
#include "liveops/passes/screens/purchase_pass_view.h"
#include "liveops/passes/tower_pass_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/tower/tower_info_view.h"
#include "shop/offer_popups.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "shop/promotions/promotion_system.h"
#include "tests/support/on_map.h"
#include "tests/support/quests.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using testing::SizeIs;
using Status = PassReward::Status;

constexpr EventID kQuestPass = EventID::BATTLEPASS_DAILY, kRaidPass = EventID::BATTLEPASS_RAIDBOSS,
                  kTowerPass = EventID::BATTLEPASS_EXTREME;
constexpr int kQuestTiers = 30, kRaidTiers = 20, kDaysQuests = 8, kQuestExp = 120, kBigRewardExp = 240;

PassSystem& Seasons() { return *PassSystem::instance(); }
UserDailyPassData& QuestRecord() { return Seasons().DailyPassData(); }
UserRaidPassData& RaidRecord() { return Seasons().RaidPassData(); }
std::int64_t GoldNow() { return DSystem::instance()->payMoney(); }
std::string PassSku(std::string_view product) {
    return engine::Format("{0}promo.{1}", ProductGrants::kPrefix, product);
}

// All passes are open and introduced.
struct Passes : testing::Test {
    RealGame game{"passes", R"({"skip_tutorial": 1, "first_time_unlock_quest_pass": 0,
                                "first_time_unlock_raid_pass": 0, "first_time_unlock_tower_pass": 0})"};

    Passes() { Begin(); }
    void Begin() {
        game.GoToMap();
        game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        VisitMap();
        engine::Store::Current().outcome = engine::TestPurchase::Bought;
    }
    void Restart() {
        game.Restart();
        Begin();
    }
    void VisitMap() { game.Play("tap QuestIcon\nwait 1 seconds\nback\nwait 1 seconds"); }
    void PassDays(int days) {
        game.Play(engine::Format("call TimeService.PassDays {0}\nwait 3 seconds", days));
        VisitMap();
    }
    void Buy(std::string_view product) {
        PaymentController::purchaseItemClick(PassSku(product));
        game.Run(2);
        game.Play("back\nwait 1 seconds");  // the store's thanks
    }
    template <class Wrapper>
    static bool IsOpen() {
        return GUIManager::instance()->IsCurrentView<Wrapper>();
    }
    void OpenQuestPass() {
        game.Play("tap QuestIcon\nwait 1 seconds\ntap OnClick_OpenQuestPass\nwait 1.5 seconds");
    }
    void OpenRaidPass() { game.Play("tap RaidBossIcon\nwait 1 seconds\ntap btnPass\nwait 1.5 seconds"); }

    // Of one day, as when all its quests are claimed.
    static void DoDaysQuests() {
        for (int quest = 0; quest < kDaysQuests; ++quest) QuestRecord().IncreaseEXP(kQuestExp);
        QuestRecord().IncreaseEXP(kBigRewardExp);
    }
};

// ---- Seasons

TEST_F(Passes, ADaysQuestsBringWhatTheScreenPromises) {
    const auto experience = [] {
        int total = QuestRecord().currentEXP;
        for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(kQuestPass))
            if (tier->level > 1 && tier->level <= QuestRecord().passTier) total += tier->exp;
        return total;
    };
    BeginFirstQuestList();
    game.Play("tap QuestIcon\nwait 1 seconds");
    FinishQuests(static_cast<int>(QuestsOfToday().size()));
    game.Run(0.5f);
    DailyQuestPanel& panel = *DailyQuestPanel::Instance;
    for (std::size_t quest = 0; quest < QuestsOfToday().size(); ++quest) {
        panel.listDailyQuestItem[0].btnClaim->Click();
        game.Run(0.2f);
    }
    game.Play("tap btnClaimAll\nwait 0.5 seconds");
    EXPECT_EQ(experience(),
              ConfigManager::instance()->configQuestPassEXP()->GetTotalQuestEXP()->dailyQuest_EXP);
}

TEST_F(Passes, AQuestFeedsTheQuestPassWithItsFirstClaimAlone) {
    BeginFirstQuestList();
    FinishQuests(1);
    for (const int claim : {1, 2}) {
        EXPECT_TRUE(DailyQuests().Claim(0)) << claim;
        EXPECT_EQ(QuestRecord().currentEXP, kQuestExp) << claim;
    }
}

TEST_F(Passes, WhoDoesEveryQuestHasAllTiersTwoDaysBeforeTheEndOfEachSeason) {
    std::set<std::string> skins;
    for (int season = 1; season <= 3; ++season) {
        SCOPED_TRACE(season);
        EXPECT_EQ(QuestRecord().seasonId, season);
        EXPECT_EQ(QuestRecord().passTier, 1);
        const auto brings = QuestRecord().GetAllSkinsOfCurrentSeason();
        EXPECT_THAT(brings, SizeIs(3));
        for (const std::string& skin : brings)
            EXPECT_TRUE(skins.insert(skin).second || season == 3) << skin << " came before";

        int day = 1;
        for (; day <= UserDailyPassData::SEASON_DURATION_TIME_DAY; ++day) {
            DoDaysQuests();
            if (QuestRecord().passTier == kQuestTiers) break;
            if (day % 5 == 0) Restart();
            PassDays(1);
        }
        EXPECT_EQ(day, 12);
        Restart();
        EXPECT_EQ(QuestRecord().passTier, kQuestTiers);
        const PassReward unclaimed = PassReward::At(kQuestPass, 1, PassReward::kFree);
        EXPECT_EQ(unclaimed.GetStatus(), Status::Available);

        PassDays(season == 2 ? 100 : 3);  // however long he is away, one season has gone
        const auto gold = GoldNow();
        EXPECT_EQ(unclaimed.GetStatus(), Status::Locked);
        EXPECT_FALSE(unclaimed.Claim());
        EXPECT_EQ(GoldNow(), gold);
    }
}

TEST_F(Passes, RaidSeasonsFollowTheCalendarAndRestForADay) {
    EXPECT_EQ(Seasons().SeasonOf(kRaidPass), 1);
    Buy("raidpass");
    for (int raid = 0; raid < 5; ++raid) RaidRecord().IncreaseEXP();
    RaidRecord().SaveDataPass();
    Restart();
    EXPECT_EQ(RaidRecord().passTier, 6);
    EXPECT_TRUE(Seasons().HasRunningRaidPass());

    PassDays(11);
    EXPECT_EQ(Seasons().SeasonOf(kRaidPass), 0);
    EXPECT_FALSE(Seasons().HasRunningRaidPass());
    RaidRecord().IncreaseEXP();
    EXPECT_EQ(RaidRecord().passTier, 6);
    game.Play("call Store.Deliver " + PassSku("raidpassplus") + "\nwait 3 seconds");
    EXPECT_FALSE(Seasons().HasRunningRaidPass());
    Restart();

    PassDays(1);
    EXPECT_EQ(Seasons().SeasonOf(kRaidPass), 2);
    EXPECT_TRUE(RaidRecord().HasPremiumPlus()) << "paid for while none ran";
    EXPECT_EQ(RaidRecord().passTier, 6) << "its five tiers, and none of the last season";
    EXPECT_EQ(PassReward::At(kRaidPass, 2, PassReward::kPaid).GetStatus(), Status::Available);
}

TEST_F(Passes, AFarDateOfTheDeviceDoesNotLengthenTheFirstSeason) {
    QuestRecord().startTimeInTick += 900 * engine::TimeSpan::kDay;
    QuestRecord().endTimeInTick += 900 * engine::TimeSpan::kDay;
    QuestRecord().CheckDataEvent();
    EXPECT_LE(Seasons().RemainTime_DailyPass(), 14 * engine::TimeSpan::kDay);
    EXPECT_EQ(QuestRecord().seasonId, 1);
}

struct WrongDate {
    int season, days;
    bool buysThen;
};
class PassesOnAWrongDate : public Passes, public testing::WithParamInterface<WrongDate> {};
INSTANTIATE_TEST_SUITE_P(Visits, PassesOnAWrongDate,
                         testing::Values(WrongDate{1, 38, false}, WrongDate{1, 38, true},
                                         WrongDate{3, 38, false}, WrongDate{3, 38, true},
                                         WrongDate{3, -20, false}, WrongDate{3, -20, true}));

TEST_P(PassesOnAWrongDate, KeepWhatWasPaidForAsLongAsItLasts) {
    const auto [season, days, buysThen] = GetParam();
    const auto buyBoth = [&] { Buy("dailypass"), Buy("raidpass"); };
    for (int past = 1; past < season; ++past) PassDays(15);
    if (!buysThen) buyBoth();
    PassDays(days);
    if (buysThen) buyBoth();
    PassDays(-days);
    for (const EventID pass : {kQuestPass, kRaidPass}) {
        EXPECT_EQ(Seasons().SeasonOf(pass), season);
        EXPECT_TRUE(Seasons().GetUserPassData(pass)->HasPass());
    }
    PassDays(15);
    for (const EventID pass : {kQuestPass, kRaidPass}) {
        EXPECT_EQ(Seasons().SeasonOf(pass), season + 1);
        EXPECT_FALSE(Seasons().GetUserPassData(pass)->HasPass());
    }
}

TEST_F(Passes, ALesserPassPaidForInAPauseTakesNoGreaterOneAway) {
    PassDays(14);
    Buy("raidpassplus");  // in the second season, on a wrong date
    PassDays(-14);
    PassDays(11);
    ASSERT_EQ(Seasons().SeasonOf(kRaidPass), 0) << "the pause after the first";
    game.Play("call Store.Deliver " + PassSku("raidpass") + "\nwait 3 seconds\nback\nwait 1 seconds");
    PassDays(3);
    EXPECT_EQ(Seasons().SeasonOf(kRaidPass), 2);
    EXPECT_TRUE(RaidRecord().HasPremiumPlus());
}

// Whether the first season began by a wrong clock, or a visit with a later date a second one.
TEST_F(Passes, SeasonsFollowOneAnotherAlsoAfterAWrongDate) {
    for (const bool isFirst : {false, true}) {
        if (isFirst) {
            Seasons().SetDailyPassData({});
            engine::SettingsStore::Delete("daily_pass_seasons_aside");
        }
        PassDays(40);
        PassDays(-40);
        for (int season = 1; season <= 5; ++season) {
            EXPECT_EQ(QuestRecord().seasonId, season) << isFirst;
            PassDays(15);
        }
    }
}

TEST_F(Passes, SkinsOfAPastSeasonAreOfferedOnceMore) {
    const auto skins = QuestRecord().GetAllSkinsOfCurrentSeason();
    PassDays(15);
    const std::string sku = PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU();
    ASSERT_EQ(sku, PassSku("dailypass.3skin"));
    EXPECT_THAT(PromotionSystem::instance()->GetListPackItems(sku), SizeIs(3));
    PaymentController::ApplyPurchase(sku);
    for (const std::string& skin : skins) EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin(skin)) << skin;
}

TEST_F(Passes, ASkinThatHeHasGotElsewhereMeanwhilePaysGold) {
    for (int past = 1; past < 3; ++past) PassDays(15);  // its skins are chosen from all guns' from then on
    Buy("dailypass");
    QuestRecord().passTier = kQuestTiers;
    for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(kQuestPass)) {
        const PassReward reward = PassReward::At(kQuestPass, tier->level, PassReward::kPaid);
        const std::string skin = reward.Gives().item;
        if (reward.Gives().kind != Prize::Kind::Skin) continue;
        const auto parts = engine::Split(skin, "_");
        DSystem::instance()->UnlockGunSkinOnly(parts[0], engine::ParseInt(parts[1]).value(), false);
        const auto gold = GoldNow();
        EXPECT_TRUE(reward.Claim()) << skin;
        EXPECT_EQ(GoldNow(), gold + 60) << skin;
        EXPECT_EQ(reward.Gives().item, skin) << "its tier still shows it";
    }
}

// ---- Screens that a season leaves behind

TEST_F(Passes, ASeasonThatEndsClosesItsScreensAndItsQuestions) {
    for (int raid = 0; raid < 2; ++raid) RaidRecord().IncreaseEXP();
    OpenRaidPass();
    const auto gold = GoldNow();
    game.Play(
        "tap txt_TierPrice\nwait 0.5 seconds\ncall TimeService.PassDays 15\nwait 3 seconds\ntap Yes\nwait 1 "
        "seconds");
    EXPECT_EQ(GoldNow(), gold);
    EXPECT_FALSE(IsOpen<Screen_RaidPassView>());

    game.Play("back\nwait 1 seconds");
    OpenQuestPass();
    game.Play("tap OnClick_OpenPurchasePassView\nwait 1 seconds");
    EXPECT_TRUE(IsOpen<Screen_PurchasePassView>());
    game.Play("call TimeService.PassDays 15\nwait 3 seconds");
    EXPECT_FALSE(IsOpen<Screen_PurchasePassView>() || IsOpen<Screen_QuestPassView>());
}

TEST_F(Passes, ATierIsBoughtOnceAndOnlyTheNextOne) {
    OpenRaidPass();
    const auto gold = GoldNow();
    game.Play("tap txt_TierPrice\nwait 0.5 seconds\ntap Yes\nwait 1 seconds");
    EXPECT_EQ(RaidRecord().passTier, 2);
    EXPECT_EQ(GoldNow(), gold - 20);
    for (const int tier : {2, 4}) EXPECT_FALSE(Seasons().BuyRaidPassTier(kRaidPass, 1, tier));
    EXPECT_EQ(GoldNow(), gold - 20);
}

TEST_F(Passes, APassIsBoughtOnItsScreenWhichThenCloses) {
    OpenQuestPass();
    game.Play(
        "tap OnClick_OpenPurchasePassView\nwait 1 seconds\ntap pass_Premium_Plus/btnBuy\nwait 3 seconds");
    EXPECT_TRUE(QuestRecord().HasPremiumPlus());
    EXPECT_EQ(QuestRecord().passTier, 11);
    game.Play("back\nwait 1 seconds");
    EXPECT_TRUE(IsOpen<Screen_QuestPassView>());
}

TEST_F(Passes, ThePlusIsSoldWhileAllItsTiersAreLeft) {
    const auto sellsPlus = [&](EventID pass, int tier) {
        Seasons().GetUserPassData(pass)->passTier = tier;
        PurchasePassview::Open(pass);
        game.Run(1);
        const bool isSold = engine::FindObject("pass_Premium_Plus") != nullptr;
        game.Play("back\nwait 1 seconds");
        return isSold;
    };
    for (const auto& [pass, last] : {std::pair(kQuestPass, 20), {kRaidPass, 15}}) {
        EXPECT_TRUE(sellsPlus(pass, last));
        EXPECT_FALSE(sellsPlus(pass, last + 1));
    }
}

TEST_F(Passes, NearTheEndOfASeasonHeIsAskedBeforeHeBuysLittleOfIt) {
    const auto opens = [&](int tier) {
        RaidRecord().passTier = tier;
        PurchasePassview::Open(kRaidPass);
        game.Run(1);
        return IsOpen<Screen_PurchasePassView>();
    };
    const auto close = [&] { game.Play("back\nwait 1 seconds"); };
    EXPECT_TRUE(opens(1));
    close();
    PassDays(9);
    ASSERT_NE(Seasons().SeasonOf(kRaidPass), 0);
    EXPECT_TRUE(opens(5));
    close();
    EXPECT_FALSE(opens(1));
    close();
    EXPECT_FALSE(opens(1));
    DMessageBox::instance()->YesAction();
    game.Run(1);
    EXPECT_TRUE(IsOpen<Screen_PurchasePassView>());
}

// ---- What is shown is what is paid

struct PaidCase {
    EventID pass;
    int tier, track;
    const char* shown;  // empty: a name
};

TEST_F(Passes, EveryCellShowsWhatIsPaid) {
    QuestRecord().passTier = kQuestTiers;
    RaidRecord().passTier = kRaidTiers;
    QuestRecord().CashScale = 1;  // it began before his first battle
    for (const std::string_view product : {"dailypass", "raidpass", "tower.pass", "tower.passplus"})
        PaymentController::ApplyPurchase(PassSku(product));
    TowerInfoView::SetCurTower(50);
    const auto cards = [] {
        int total = 0;
        for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard())
            total += card.Quantity + card.Level;
        return total;
    };
    const PaidCase cases[] = {
        {kQuestPass, 1, 1, "5"},      {kQuestPass, 1, 2, "30"},    {kQuestPass, 3, 2, "16,000"},
        {kQuestPass, 12, 1, "8"},     {kQuestPass, 10, 2, ""},     {kQuestPass, 5, 2, ""},
        {kRaidPass, 1, 1, "6,000"},   {kRaidPass, 4, 2, "10"},     {kRaidPass, 2, 1, ""},
        {kRaidPass, 5, 2, ""},        {kTowerPass, 1, 1, "4,000"}, {kTowerPass, 1, 2, "10"},
        {kTowerPass, 3, 3, "15,000"}, {kTowerPass, 25, 2, ""},     {kTowerPass, 40, 3, ""}};
    for (const auto& [pass, tier, track, shown] : cases) {
        SCOPED_TRACE(engine::Format("{0}, tier {1}, track {2}", pass, tier, track));
        const PassReward reward = PassReward::At(pass, tier, track);
        const Prize prize = reward.Gives();
        const auto cell =
            game.FromJson(R"({"Canvas": {}, "children": [{"use": "UI/Pass/Reward", "size": 400}]})");
        cell->GetBelow<RewardPassElement>()->Show(reward);
        const std::string amount = RewardCell::AmountOf(prize), words = *shown ? shown
                                                                        : amount.empty()
                                                                            ? RewardCell::NameOf(prize)
                                                                            : amount;
        EXPECT_TRUE(Shows(*cell, words)) << words;
        if (pass == kQuestPass && track == PassReward::kPaid) {
            const auto box = game.Spawn<RewardBox>("Prefab/UI/RewardBox");
            box->SetReward(*PassSystem::TiersOf(pass).GetConfigByTier(tier));
            EXPECT_TRUE(Shows(box->Object(), prize.kind == Prize::Kind::Box ? "1" : words)) << words;
            box->Object().Destroy();
        }
        cell->Destroy();

        const auto gold = GoldNow(), cash = DSystem::instance()->gameMoney();
        const int owned = cards();
        ASSERT_TRUE(reward.Claim());
        EXPECT_FALSE(reward.Claim());
        EXPECT_EQ(GoldNow(), gold + (prize.kind == Prize::Kind::Gold ? prize.amount : 0));
        EXPECT_EQ(DSystem::instance()->gameMoney(),
                  cash + (prize.kind == Prize::Kind::Cash ? prize.amount : 0));
        if (prize.kind == Prize::Kind::Cards || prize.kind == Prize::Kind::Box) EXPECT_GT(cards(), owned);
        if (prize.kind == Prize::Kind::Skin) EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin(prize.item));
        game.Run(0.1f);
    }
}

TEST_F(Passes, ARaidPassIsFullWhenWhatComesAgainHasAllBeenClaimed) {
    for (int raid = 0; raid < 50; ++raid) RaidRecord().IncreaseEXP();
    const PassReward again = PassReward::At(kRaidPass, PassReward::kLoop, PassReward::kFree);
    OpenRaidPass();
    EXPECT_FALSE(Shows(*engine::FindObject("lastReward"), "Full"));
    for (int times = 0; times < PassSystem::LoopRewardOf(kRaidPass)->rewardLimit; ++times)
        EXPECT_TRUE(again.Claim());
    EXPECT_EQ(again.GetStatus(), Status::Claimed);
    Restart();
    OpenRaidPass();
    EXPECT_TRUE(Shows(*engine::FindObject("lastReward"), "Full"));
    EXPECT_TRUE(Shows(*engine::FindObject("TierExp"), "Full"));
}

TEST_F(Passes, TheTowersOpensAtTheNextPayment) {
    TowerInfoView::SetCurTower(33);
    for (const auto* floor : TowerPassController::RowsOf(1)) PassReward::At(kTowerPass, floor->ID, 1).Claim();
    GUIManager::instance()->ShowView<Screen_TowerPassView>();
    game.Run(1.5f);
    for (const auto& row : engine::FindAll<PassRewardUI>())
        if (row->Level == 35)
            EXPECT_TRUE(row->Object().GetAbove<engine::ScrollView>()->Box().AreaOnScreen().Contains(
                row->Get<engine::Box>()->AreaOnScreen().Centre()));
}

// Its first free prize waits at floor 55. For a player who gets no further, the rest would bring little.
TEST_F(Passes, TheTowersSecondShowsWithItsFirstPrizeAndIsSoldWithItsSecond) {
    const auto seenAt = [this](int floor) {
        TowerInfoView::SetCurTower(floor);
        GUIManager::instance()->ShowView<Screen_TowerPassView>();
        game.Run(1);
        const bool hasTab = static_cast<bool>(engine::FindObject("imgButtonSwitchPass2"));
        if (hasTab) game.Play("tap imgButtonSwitchPass2\nwait 0.5 seconds");
        const bool isSold = static_cast<bool>(engine::FindObject("btnBuy"));
        game.Play("back\nwait 1 seconds");
        return std::pair(hasTab, isSold);
    };
    EXPECT_EQ(seenAt(51), std::pair(false, true)) << "the first one";
    EXPECT_EQ(seenAt(55), std::pair(false, true));
    EXPECT_EQ(seenAt(56), std::pair(true, false));
    EXPECT_EQ(seenAt(60), std::pair(true, false));
    EXPECT_EQ(seenAt(61), std::pair(true, true));
    TowerPassController::Purchase(2, 3);
    EXPECT_EQ(seenAt(51), std::pair(true, false));
}

// ---- Banners

TEST_F(Passes, ABannerComesAfterSevenBattlesAndLeadsToItsPass) {
    BattlePassBannerManager& banners = *BattlePassBannerManager::instance();
    DSystem::instance()->playingSession = 2;
    engine::SettingsStore::SetInt("skip_offers", 0);
    for (int battle = 1; battle <= 7; ++battle) {
        banners.CheckShowBanner();
        game.Run(0.5f);
        EXPECT_FALSE(IsOpen<Popup_RaidPassBannerView>()) << battle;
        banners.CountMission(kRaidPass);
    }
    banners.CheckShowBanner();
    game.Run(1);
    ASSERT_TRUE(IsOpen<Popup_RaidPassBannerView>());
    game.Play("tap OnButtonGoToPass\nwait 2 seconds");
    EXPECT_TRUE(IsOpen<Screen_RaidPassView>());
}

TEST_F(Passes, ABannerComesWhileHalfOfThePassIsInReach) {
    const struct {
        int tier;
        double daysLeft;
        bool comes;
    } cases[] = {{1, 12, true}, {1, 0.125, false}, {10, 3, true}, {5, 3, false}, {20, 0.125, true}};
    engine::SettingsStore::SetInt("skip_offers", 0);
    BattlePassBannerManager& banners = *BattlePassBannerManager::instance();
    const std::int64_t now = ServerConfigManager::instance()->Now().Ticks(),
                       start = RaidRecord().startTimeInTick;
    for (const auto& [tier, daysLeft, comes] : cases) {
        engine::SettingsStore::Delete("day_of_last_offer");
        OfferPopups::EndVisit();
        RaidRecord().passTier = tier;
        RaidRecord().startTimeInTick +=
            now + engine::TimeSpan::FromDays(daysLeft).ticks - RaidRecord().SeasonEnd();
        for (int battle = 0; battle < 7; ++battle) banners.CountMission(kRaidPass);
        banners.CheckShowBanner();
        game.Run(1);
        EXPECT_EQ(IsOpen<Popup_RaidPassBannerView>(), comes) << tier << ", " << daysLeft;
        if (comes) game.Play("back\nwait 1 seconds");
    }
    RaidRecord().startTimeInTick = start;
}

TEST_F(Passes, ThePageThatSellsOneSaysHowFarHeIsAndWhenItEnds) {
    RaidRecord().passTier = 3;
    OpenRaidPass();
    game.Play("tap OnClick_OpenPurchasePassView\nwait 1 seconds");
    EXPECT_EQ(engine::FindObject("txtSeason")->Get<engine::Label>()->Text(),
              engine::Format("Tier 3 of 20. Ends in {0}.", Seasons().RemainText(kRaidPass)));
}

TEST_F(Passes, TheTowersBannersTakeTurnsUntilAPhaseIsBought) {
    const auto phase = [](int turn) { return BattlePassBannerManager::GetPhaseBannerTowerPass(turn); };
    EXPECT_EQ(phase(1), 1) << "below floor 50";
    TowerInfoView::SetCurTower(55);
    EXPECT_EQ(phase(1), 1) << "the second one pays nothing yet";
    TowerInfoView::SetCurTower(60);
    EXPECT_EQ(phase(1), 1) << "many get no further";
    TowerInfoView::SetCurTower(61);
    EXPECT_EQ(phase(1), 2);
    EXPECT_EQ(phase(2), 1);
    for (const int stars : {2, 3}) TowerPassController::Purchase(1, stars);
    EXPECT_EQ(phase(2), 2);
    TowerInfoView::SetCurTower(30);
    EXPECT_EQ(phase(1), -1);
}

// In a late season gold can take a skin's place.
TEST_F(Passes, ABannerShowsOnlyTheSkinsThatThereAre) {
    QuestRecord().seasonId = 9;
    QuestRecord().CurrentLoopSeasonPremiumPassSkin = {"AK47_50", "convertgold_60", "convertgold_80"};
    GUIManager::instance()->ShowView<Popup_QuestPassBannerView>();
    game.Run(1);
    EXPECT_THAT(engine::FindAll<RewardCell>(), SizeIs(1));
}

}  // namespace
}  // namespace Orvale::test
