// Which offers a player meets, and when.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "engine/core/frame_loop.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/services/store.h"
#include "engine/text/text.h"
#include "engine/ui/canvas_group.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "services/rating_controller.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/growth_fund_system.h"
#include "shop/offer_popups.h"
#include "shop/one_time_offer_controller.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "tests/shop/at_the_store.h"
#include "tests/support/battles.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using engine::TimeSpan, engine::WallClock;

// With an empty pack this is the bare prefix, which the tests cut off to get short names.
std::string Promo(std::string_view pack) { return Sku("promo." + std::string(pack)); }
DataNetworkTransfer::UserData& Player() { return *DSystem::instance()->userData; }

// As the store shows them: those that have ended are left out.
std::set<std::string> Listed() {
    // A set, so the order in the shop plays no part in comparisons.
    std::set<std::string> skus;
    for (const ConfigPromotionPacksRecord* pack : Promotions().GetListPromoInShop())
        if (Promotions().IsLive(pack->sku)) skus.insert(engine::Replace(pack->sku, Promo(""), ""));
    return skus;
}

// A player on the map with the save "mission3", with helpers that stand in for days and battles.
// The clock starts on a Wednesday, which matters for the deal of the week.
struct Offers : testing::Test {
    RealGame game{"mission3"};

    Offers() { game.GoToMap(); }
    // The player has slept, and starts the game again.
    void NextDay() {
        // The save is taken first, then the clock moves, so the new start finds data from
        // yesterday.
        const auto store = game.StoreIfClosed();
        WallClock::Advance(TimeSpan::FromDays(1));
        game.RestartFrom(store);
        game.GoToMap();
    }
    // No battle is played: the mission is marked as won, and then the promotions are told by hand,
    // first of the victory and then to look for packs to unlock.
    static void Win(int mission) {
        ControlMapView::instance()->CheatMission(mission);
        Promotions().OnBattleOver(true);
        Promotions().CheckUnlockPromotionPacks();
    }
    // The frame in between lets the map notice that it was off; switching it back on then counts
    // as a new visit.
    void ComeBackToMap() {
        ControlMapView::instance()->Object().SetActive(false);
        game.Frame();
        ControlMapView::instance()->Object().SetActive(true);
    }
    struct Greetings {
        int offers = 0, packs = 0, questions = 0;
    };
    // Waits for what the map brings up and closes it with "back", noting what it was. Packs are
    // offers too, so they count in both numbers. At most four popups are closed, so a queue that
    // keeps filling can't hold the test forever.
    Greetings CloseGreetings() {
        const PopupController& queue = *PopupController::Instance();
        Greetings seen;
        game.Run(3);
        for (int popup = 0; popup < 4 && queue.CurPopup; ++popup) {
            const bool asksForStars = queue.CurPopup->PopupName == PopupController::POPUP_NAME::GAMERATING;
            ++(asksForStars ? seen.questions : seen.offers);
            // Looked at before "back", which takes the view away.
            seen.packs += Popup_PromotionPackView::Live() ? 1 : 0;
            game.Play("back\nwait 1.5 seconds");
        }
        return seen;
    }
};

// The index is the day, counted from 0. Missions start at 3, so day 0 wins 3, 4 and 5. The last
// day repeats 15 and thus wins nothing.
constexpr int kWinsOfDays[] = {5, 6, 7, 9, 11, 12, 13, 14, 15, 15};  // at the end of each day
// Mission 15 is won on the day with index 8, which is why the starter pack belongs to that day.
constexpr int kFirstBoss = 15, kDayOfStarterPack = 8;

TEST_F(Offers, ComeInTheirTimeWithinTenDays) {
    // Each pack with the mission after which it must first be listed.
    const std::map<std::string, int> expected{
        {"01starterpack", 15},     {"cardpack1", 6},      {"skindeal.blaster", 7}, {"dealoftheday.deal1", 8},
        {"adsfree.20lifetime", 9}, {"dealoftheweek", 10}, {"destruction", 12},     {"piggy1", 3},
        {"gold.spinnertickets", 8}};
    std::map<std::string, int> firstSeen;
    std::set<std::string> gunDeals;
    int mission = 3;
    for (int day = 0; day < std::ssize(kWinsOfDays); ++day) {
        if (day > 0) NextDay();
        for (; mission <= kWinsOfDays[day]; ++mission) {
            Win(mission);
            for (const std::string& pack : Listed()) {
                // emplace leaves an existing entry alone, so the first mission stays, however
                // often the pack is listed later.
                firstSeen.emplace(pack, mission);
                if (!pack.starts_with("gundeal")) continue;
                gunDeals.insert(pack);
                EXPECT_LT(day, kDayOfStarterPack) << "the starter pack is on";
            }
        }
        // Looks once more after the day's wins, or on a day without any. The loop has already
        // moved on by one, so the last mission won is mission - 1.
        Promotions().CheckUnlockPromotionPacks();
        for (const std::string& pack : Listed()) firstSeen.emplace(pack, mission - 1);
        EXPECT_EQ(Listed().contains("01starterpack"), day >= kDayOfStarterPack) << day;
        EXPECT_EQ(Listed().contains("dealoftheday.deal1"), day >= 3) << day;
        EXPECT_EQ(Listed().contains("dealoftheweek"), day >= 4) << day;
    }
    // A pack that was never listed gives 0 here, which fails with its name instead of ending the
    // test.
    for (const auto& [pack, first] : expected) EXPECT_EQ(firstSeen[pack], first) << pack;
    EXPECT_FALSE(gunDeals.empty());
    EXPECT_FALSE(firstSeen.contains("cashdeal1")) << "he has never paid";
}

TEST_F(Offers, OnePackAVisitAndThreeTapsStartABattle) {
    auto store = game.StoreIfClosed();
    // With 0 here the game greets the player with offers; a 1 keeps them away.
    store["skip_offers"] = 0;
    store["GunLevel"] = 17;
    game.RestartFrom(store);
    game.GoToMap();
    int mission = 3, packs = 0;
    for (int day = 0; day < std::ssize(kWinsOfDays); ++day) {
        if (day > 0) NextDay();
        const Greetings first = CloseGreetings();
        // The comparison serves as a number, 0 or 1: no pack in the morning until mission 15 is
        // won, and at most one afterwards. At this point "mission" is the next one to win.
        EXPECT_LE(first.packs, mission > kFirstBoss) << "on the morning of day " << day;
        packs += first.packs;
        for (; mission <= kWinsOfDays[day]; ++mission) {
            Win(mission);
            ComeBackToMap();
            const Greetings next = CloseGreetings();
            // Two offers may follow mission 15 and one mission 5, where the comparison turns into
            // 1. After the others it is 0, so the map must stay free.
            const int most =
                mission == kFirstBoss ? 2 : mission == 5;  // he meets the day's first offers then
            EXPECT_LE(next.offers, most) << "after mission " << mission;
            packs += next.packs;
        }
        // The taps reach the map only if no popup is left over it, so the battle also proves that
        // the greetings are over.
        game.Play(engine::Format("tap Mission {0}\ntap btnStart", mission));
        game.WaitForBattle();
        GiveUp(game);
    }
    // Without this, the limits above would also hold if no pack ever came.
    EXPECT_GE(packs, 1);
}

// A ladder with one step a day: buying leads to the next deal on the following day, and a day
// without buying leads back to the first.
TEST_F(Offers, TheDealOfTheDayClimbsWhenItIsBoughtAndFallsWhenNot) {
    Win(10);
    const auto deal = [] {
        return engine::Replace(Promotions().NextDealOfTheDay(), Promo("dealoftheday."), "");
    };
    EXPECT_EQ(deal(), "deal1");
    PaymentController::ApplyPurchase(Promo("dealoftheday.deal1"));
    EXPECT_EQ(deal(), "deal2");
    EXPECT_FALSE(Listed().contains("dealoftheday.deal2")) << "tomorrow";
    NextDay();
    EXPECT_TRUE(Listed().contains("dealoftheday.deal2"));
    // The second deal was on for this whole day and was not bought, so the ladder starts over.
    NextDay();
    EXPECT_EQ(deal(), "deal1");
    EXPECT_TRUE(Listed().contains("dealoftheday.deal1"));

    // Bought on Friday 7 March, the deal of the week has to stay away until Monday the 10th.
    PaymentController::ApplyPurchase(Promo("dealoftheweek"));
    EXPECT_FALSE(Listed().contains("dealoftheweek"));
    EXPECT_EQ(PromotionSystem::MondayNextWeek(), engine::DateTime(2025, 3, 10));
    for (int day = 0; day < 3; ++day) NextDay();  // from Friday to Monday
    EXPECT_TRUE(Listed().contains("dealoftheweek"));
}

TEST_F(Offers, TheStarterPackKeepsTheGunThatWasChosen) {
    Win(kFirstBoss);
    // The first item of the pack holds the gun; "0" would mean that there is none.
    const auto gun = [] { return Promotions().GetListPackItems(Promo("01starterpack")).front().gunPic; };
    const std::string chosen = gun();
    EXPECT_NE(chosen, "0");
    // Another gun in his hands could change which one suits him best, but a pack that is already
    // on must not change with it.
    DSystem::instance()->UnlockGunByEvent("Laser", 0);
    NextDay();
    EXPECT_EQ(gun(), chosen);
    // Owning some other gun does not count as owning the pack; only the gun inside it does.
    EXPECT_FALSE(Promotions().UserOwnedSkinOrWeapon(Promo("01starterpack")));
    DSystem::instance()->UnlockGunByEvent(chosen, 0);
    EXPECT_TRUE(Promotions().UserOwnedSkinOrWeapon(Promo("01starterpack")));
}

TEST_F(Offers, AnOldSaveSellsWhatPacksHoldToday) {
    Win(kFirstBoss);
    std::map<std::string, std::map<std::string, int>> amounts;
    // Keyed by type and gun picture, so a difference shows up with the item it belongs to.
    const auto inPack = [](const std::string& sku) {
        std::map<std::string, int> things;
        for (const auto& item : Promotions().GetListPackItems(sku))
            things[item.str_itemType + " " + item.gunPic] = item.amount;
        return things;
    };
    for (auto& [sku, pack] : Promotions().Dic_PromoPacksUnlocked()) {
        // Noted before the items are changed. The save then holds amounts that are 7 too high, and
        // after the restart the amounts must again be those noted here.
        amounts[sku] = inPack(sku);
        for (auto& item : pack.items) item.amount += 7;  // as it was once
    }
    Promotions().SavePromoData();
    game.Restart();
    game.GoToMap();
    // Makes sure that the loop below has something to compare.
    EXPECT_GT(amounts.size(), 5u);
    for (const auto& [sku, things] : amounts) EXPECT_EQ(inPack(sku), things) << sku;
}

TEST_F(Offers, PacksWithoutAdsDependOnTheFirstVersion) {
    // 63 and 64 are the two sides of a border between the old and the new packs, and 79 lies where
    // only the lifetime pack is left. One name is written in full, because it does not carry the
    // prefix that is cut off.
    const std::pair<int, std::set<std::string>> cases[] = {
        {63, {"noads.3d", "noads.7d", "com.pellix.blazmora.vovadez.noadsoffer5"}},
        {64, {"adsfree.20lifetime", "adsfree.7d", "adsfree.30d"}},
        {79, {"adsfree.20lifetime"}}};
    for (const auto& [version, expected] : cases) {
        Player().newUserVersion = version;
        std::set<std::string> shown;
        for (const ConfigPromotionPacksRecord* pack : *ConfigManager::instance()->configPromotionPacks())
            if (pack->packType == PromotionPackType::REMOVE_ADS && Promotions().showAdsPack(pack->sku))
                shown.insert(engine::Replace(pack->sku, Promo(""), ""));
        EXPECT_EQ(shown, expected) << version;
    }
    Player().newUserVersion = 64;
    PaymentController::ApplyPurchase(Promo("adsfree.30d"));
    // Each pack bought for a time moves the lifetime offer on, from 20lifetime to 13lifetime and
    // then to 10lifetime.
    EXPECT_EQ(PromotionSystem::CurrentForeverAdsSKU(), Promo("adsfree.13lifetime"));
    PaymentController::ApplyPurchase(Promo("adsfree.7d"));
    EXPECT_EQ(PromotionSystem::CurrentForeverAdsSKU(), Promo("adsfree.10lifetime"));
    // The end of the time without ads is compared with the server's clock, so that must be known
    // first.
    game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
    game.Run(1);
    const TimeSpan left(Player().subscriptionAdsOfferEndTime -
                        ServerConfigManager::instance()->lServerTime());
    // The second pack begins where the first ends: 30 + 7 = 37 days. The tolerance of 0.01 days is
    // about a quarter of an hour.
    EXPECT_NEAR(left.TotalDays(), 37, 0.01) << "one after the other";
}

TEST_F(Offers, ALackOfMoneyBringsTheDaysPriceAfterTheFirstPurchase) {
    using Days = BasicPacksPromotionSystem;
    // Hides the constant of the same name from at_the_store.h, which is a product's name.
    constexpr PriceType kGold = PriceType::PriceTypePay;
    const std::string sku = Sku("002paymoney");
    game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
    Days::CheckActivePack(kGold);
    EXPECT_FALSE(Days::IsActive(kGold)) << "the first pack is doubled as it is";
    // Marks a gold pack as bought without buying it. That ends the doubling of the first purchase,
    // which had kept the day's price away.
    Player().boughtSKUIDs[1] = 1;
    EXPECT_FALSE(BasicPacksFirstPurchaseManager::IsActive(kGold));
    Days::CheckActivePack(kGold);
    EXPECT_TRUE(Days::IsActive(kGold));
    const auto gold = Gold(), cash = DSystem::instance()->gameMoney();
    // Called directly, so just the bonus is paid and not the pack itself. The returned number must
    // be what the balance gains, and the cash must not move.
    const int bonus = Days::OnBuyCashGoldPack(kGold, sku);
    EXPECT_GT(bonus, 0);
    EXPECT_EQ(Gold(), gold + bonus);
    EXPECT_EQ(DSystem::instance()->gameMoney(), cash);
    // Gold and cash each have a first purchase of their own, so cash needs its own mark before its
    // price can start.
    Player().boughtSKUIDs[7] = 1;
    Days::CheckActivePack(PriceType::PriceTypeGame);
    const int more = Days::OnBuyCashGoldPack(PriceType::PriceTypeGame, Sku("002gamemoney"));
    EXPECT_GT(more, 0);
    EXPECT_EQ(DSystem::instance()->gameMoney(), cash + more);
    // The bonus for gold has been used up, whatever was bought for cash in between.
    EXPECT_EQ(Days::OnBuyCashGoldPack(kGold, sku), 0);
    Days::CheckActivePack(kGold);
    EXPECT_FALSE(Days::IsActive(kGold)) << "once a day";
    // This offer follows the time service, so the day is passed there and not with WallClock.
    game.Play("call TimeService.PassDays 1\nwait 2 seconds");
    Days::CheckActivePack(kGold);
    EXPECT_TRUE(Days::IsActive(kGold));
}

TEST_F(Offers, TheFlashSaleAsksWhatHeIsUsedToPaying) {
    // What he bought before, and the pack he is offered. The last row has a small purchase after a
    // large one, and the offer still follows the large one.
    const std::tuple<const char*, const char*> cases[] = {{"", "group1.003pack"},
                                                          {"005paymoney;", "group1.003pack"},
                                                          {"010paymoney;", "group2.008pack"},
                                                          {"100paymoney;002paymoney;", "group4.025pack"}};
    for (const auto& [bought, pack] : cases) {
        DSystem::instance()->prevPurchased.clear();
        // The lists end with a semicolon, so the empty part behind it has to be dropped.
        for (const std::string& product : engine::Split(bought, ";", engine::EmptyParts::Drop))
            DSystem::instance()->prevPurchased += Sku(product) + ";";
        EXPECT_TRUE(OneTimeOfferController::GetOfferRecord().first.Sku.ends_with(pack)) << bought;
    }
}

TEST_F(Offers, TheFundPaysEachMilestoneOnce) {
    GrowthFundSystem& fund = *GrowthFundSystem::instance();
    Win(16);
    const auto gold = DSystem::instance()->payMoney();
    EXPECT_FALSE(fund.OnClaimReward(1)) << "he has not bought it";
    PaymentController::ApplyPurchase(Promo("growthfund"));
    EXPECT_TRUE(fund.OnClaimReward(1));
    EXPECT_FALSE(fund.OnClaimReward(1));
    EXPECT_FALSE(fund.OnClaimReward(14));
    // One milestone has paid its 100. The refused claims have paid nothing, and the purchase
    // itself adds no gold.
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 100);
}

TEST_F(Offers, TheFundOpensAtTheNextPayment) {
    Win(42);
    PaymentController::ApplyPurchase(Promo("growthfund"));
    // Clears the first seven milestones, so that the next one to claim lies further down the list.
    // ASSERT ends the test here, since the check below would make no sense otherwise.
    for (int milestone = 1; milestone <= 7; ++milestone)
        ASSERT_TRUE(GrowthFundSystem::instance()->OnClaimReward(milestone));
    ShopBankView::Open(ShopBankCategoryType::GROWTH);
    game.Run(2);
    // The bank must have scrolled by itself. It is enough that the button's centre lies inside the
    // visible part of the list.
    for (const auto& button : engine::FindAll<engine::Button>())
        if (button->Name() == "go_Btn_Claim")
            EXPECT_TRUE(button->Object().GetAbove<engine::ScrollView>()->Box().AreaOnScreen().Contains(
                button->Box().AreaOnScreen().Centre()));
}

// Where the last icon of the row at the map's foot has been seen.
std::set<float> placesOfVip;
// Registered for as long as the program runs, so it also watches during other tests. It stands
// below the set because objects in a file are built from top to bottom. An icon counts as seen
// only if its content is active and the row is not wholly transparent.
const engine::FrameJob rowWatch(engine::FramePart::Draw, [] {
    const auto icon = engine::FindObject("VipIcon");
    if (icon && icon->Find("content")->IsActive() && icon->GetAbove<engine::CanvasGroup>()->Alpha() > 0)
        placesOfVip.insert(icon->Get<engine::Box>()->AreaOnScreen().x);
});

TEST(OffersOnTheMap, AreSeenOnlyOnceTheyAreChosen) {
    RealGame game("offers");
    // Drops what earlier tests have left in the set.
    placesOfVip.clear();
    game.GoToMap();
    game.Run(2);
    // A single place means that the icon did appear and did not move afterwards, as it would if
    // other icons joined the row once it was visible.
    EXPECT_EQ(placesOfVip.size(), 1);
}

TEST_F(Offers, TwoGreetOnADaysFirstVisitAndThenOneAfterSixBattles) {
    engine::SettingsStore::SetInt("skip_offers", 0);
    Win(kFirstBoss);
    // Plays a whole visit without a screen: the last one ends, a battle is over, the queue is
    // emptied, and three offers are suggested. Their prepare step only counts that its turn came
    // and then declines, so one screen type will do for all three.
    const auto greetings = [&] {
        using enum PopupController::POPUP_NAME;
        OfferPopups::EndVisit();
        OfferPopups::OnBattleOver();
        PopupController::Instance()->ClearPopup();
        int count = 0;
        for (const auto name : {DOUBLE_REWARD, GROWTH_FUND, VIPSUBSCRIPTION})
            OfferPopups::Suggest(
                {.name = name, .screen = Popup_DoubleRewardView::DescribedType(), .prepare = [&] {
                     ++count;
                     return false;
                 }});
        game.Run(1);
        return count;
    };
    EXPECT_EQ(greetings(), 2);
    // Each call is also a battle. Five bring nothing, the sixth brings one offer, and then the
    // count begins again.
    for (const int count : {0, 0, 0, 0, 0, 1, 0}) EXPECT_EQ(greetings(), count);
    WallClock::Advance(TimeSpan::FromDays(1));
    Player().losingStack = 1;
    // A new day would allow two offers, but not right after a defeat. The visit does not use them
    // up: once the loss is cleared, both still come.
    EXPECT_EQ(greetings(), 0) << "he has just lost, wherever";
    Player().losingStack = 0;
    EXPECT_EQ(greetings(), 2);
    engine::SettingsStore::SetInt("skip_offers", 1);
    EXPECT_EQ(greetings(), 0);
}

TEST_F(Offers, LeaveTheQuestionForStarsToAnotherVisit) {
    auto store = game.StoreIfClosed();
    // Sets both values to 0, so that offers and the question for stars can come at all.
    store["skip_offers"] = store["Rating"] = 0;
    game.RestartFrom(store);
    game.GoToMap();
    Win(kFirstBoss);
    (*RatingController::Instance)->ShowRatingPopup();
    // The question is asked for before either visit. The first one belongs to the offers alone,
    // and the question waits for the second, which then brings no offers.
    for (const bool isGreeted : {true, false}) {
        ComeBackToMap();
        const Greetings seen = CloseGreetings();
        EXPECT_EQ(seen.offers > 0, isGreeted);
        // The comparison reads as 0 or 1, so the question must come exactly once on the second
        // visit.
        EXPECT_EQ(seen.questions, !isGreeted);
    }
}

// Ten days of a player who has bought once, in three rhythms: battles in each of a day's sittings.
class OffersInTurn : public Offers, public testing::WithParamInterface<std::vector<int>> {};

TEST_P(OffersInTurn, AllAreSeenInTenDays) {
    auto store = game.StoreIfClosed();
    store["skip_offers"] = 0;
    store["GunLevel"] = 17;
    game.RestartFrom(store);
    // Applied before the map opens, so the player already counts as one who has paid on his first
    // visit.
    PaymentController::ApplyPurchase(Sku("002paymoney"));
    int mission = kFirstBoss, greetings = 0;
    game.GoToMap();
    Win(mission);
    const auto visit = [&] { greetings += CloseGreetings().offers; };
    const auto shown = [] {
        std::vector<std::string> kinds;
        // The kinds of offers seen are kept in the settings as a JSON list; without an entry, "[]"
        // gives an empty one.
        engine::detail::Read(
            kinds, engine::Value::ParseJson(engine::SettingsStore::GetText("seen_offers", "[]")), nullptr);
        return kinds;
    };
    for (int day = 0; day < 10; ++day) {
        for (const int battles : GetParam()) {
            // Each sitting is a start of the game from its closed save, so it is greeted even if
            // no battle follows.
            const auto closed = game.StoreIfClosed();
            game.RestartFrom(closed);
            game.GoToMap();
            visit();
            for (int battle = 0; battle < battles; ++battle) {
                // Counted by hand, as no battle is really played.
                Player().playBattleTimePerSession += 1;
                // Missions go no further than 18; later battles win that one again, which keeps
                // the player's progress small.
                Win(std::min(++mission, 18));
                ComeBackToMap();
                visit();
            }
        }
        // Moves on only after the last sitting, so all of a day's sittings share one date.
        WallClock::Advance(TimeSpan::FromDays(1));
    }
    std::string all;
    for (const std::string& kind : shown()) all += kind + " ";
    // The lower limit makes sure that the offers take turns, and the upper one that they do not
    // crowd the player; a change to one side can break the other.
    EXPECT_GE(shown().size(), 7u) << all;
    EXPECT_LE(greetings, 15) << "one a day, and a few that were new; " << all;
}

// Two battles in one sitting, one in each of two, or three in the middle of three sittings. Over
// ten days that makes 20, 20 and 30 battles, and 10, 20 and 30 starts.
INSTANTIATE_TEST_SUITE_P(Rhythms, OffersInTurn,
                         testing::Values(std::vector{2}, std::vector{1, 1}, std::vector{0, 3, 0}));

}  // namespace
}  // namespace Orvale::test
