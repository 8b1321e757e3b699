/*
 * Opens card boxes, directly through BoxGachaManager as well as by taps in a running game, and
 * checks what they hold, what they cost and what is left in stock. A direct roll gives counts by
 * card, which Rarities sums up by rarity; an opening puts the cards into the player's collection,
 * where Copies counts them. Levels, stocks and the current box are shared through statics and
 * singletons, so a test creates its game before it touches any of them. Where StartGacha is called
 * directly, the current box has to be set beforehand.
 */
#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "engine/data/settings_store.h"
#include "engine/input/screen.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/screens/pop_up_box_gacha.h"
#include "meta/power/update_power_view.h"
#include "tests/cards/luck.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using Boxes = BoxGachaManager;
using Counts = std::array<int, 4>;  // by rarity
constexpr int kLoot = 1, kPremium = 5, kUltra = 7;

BoxItemData BoxOf(int id, BoxEarnLocation location = BoxEarnLocation::PASS) {
    return Boxes::GenerateNewBoxData(id, 0, location, 0);
}

// Counts copies and not different cards: five copies of one rare card give {0, 0, 5, 0}. The last
// place is that of the legendary ones.
Counts Rarities(const Boxes::CardCounts& cards) {
    Counts counts{};
    for (const auto& [id, count] : cards)
        counts[engine::Index(ConfigManager::instance()->ConfigCard()->GetConfigById(id)->CardRarity)] +=
            count;
    return counts;
}

TEST(BoxRoll, ManyOpeningsMeetTheirGuaranteesAndRates) {
    // With nine openings on record neither of these two boxes is opened for the first time, so the
    // extra card of a first opening doesn't spoil the rates.
    LuckyGame game(R"({"box_open_count_dic": "{\"LOOT\":9,\"PREMIUM\":9}"})");
    for (const int id : {1, 2, 5, 7}) {
        const BoxItemData box = BoxOf(id);
        // Every kind gets about 20,000 cards, however many it holds: a box of 85 is rolled 235
        // times. That is what makes the narrow tolerance below possible.
        const int size = Boxes::CalculateTotalCard(id, 0), openings = 20'000 / size;
        std::array<double, 4> rolled{};
        for (int i = 0; i < openings; ++i) {
            const Counts counts = Rarities(Boxes::Roll(box));
            ASSERT_EQ(counts[0] + counts[1] + counts[2] + counts[3], size);
            // However high its rate, a box holds one legendary card at most, unless it guarantees
            // more.
            ASSERT_LE(counts[3], std::max(box.shares[3].guarantee, 1));
            for (int rarity = 0; rarity < 4; ++rarity) {
                ASSERT_GE(counts[rarity], box.shares[rarity].guarantee);
                // Guaranteed cards come without luck, so just those beyond them are compared with
                // the rates.
                rolled[rarity] += counts[rarity] - box.shares[rarity].guarantee;
            }
        }
        // Measures against the common cards. The legendary ones are left out, because their limit
        // per box keeps them below their rate; for them it is enough that they come exactly when a
        // rate is shown.
        for (const int rarity : {1, 2})
            EXPECT_NEAR(rolled[rarity] / rolled[0], box.shares[rarity].rate / box.shares[0].rate, 0.03)
                << "box " << id;
        EXPECT_EQ(rolled[3] > 0, box.shares[3].rate > 0)
            << "box " << id << " shows a chance that never comes";
        EXPECT_EQ(box.shares[0].rate + box.shares[1].rate + box.shares[2].rate + box.shares[3].rate, 100);
    }
}

TEST(BoxRoll, SpecialBoxesHoldWhatTheySay) {
    LuckyGame game;
    BoxItemData onlyLegends = BoxOf(kUltra), triple = BoxOf(kLoot);
    // A rate of 100 for legendary cards meets the limit of one in a box, and the other 84 places
    // fall to common cards.
    onlyLegends.shares = {{{}, {}, {}, {.rate = 100}}};
    // A plain box of this kind holds 8 cards, so the tripled one must come to 24, which is 22 + 1
    // + 1. Its rates are cleared to leave nothing to chance.
    triple.MultipleBox(3);
    triple.shares[1].rate = triple.shares[2].rate = triple.shares[3].rate = 0;
    const std::pair<BoxItemData, Counts> cases[] = {
        {Boxes::GenerateCardReward(CardRarity::Rare, 5, BoxEarnLocation::PASS), {0, 0, 5, 0}},
        {Boxes::RaidBossBox(4, {.commonRate = 1, .uncommonRate = 2, .rareRate = 5, .legendaryRate = 10}),
         {7, 2, 1, 0}},
        {onlyLegends, {84, 0, 0, 1}},
        {triple, {22, 1, 1, 0}},  // the rare one is that of a first opening
    };
    for (const auto& [box, counts] : cases) EXPECT_EQ(Rarities(Boxes::Roll(box)), counts);
}

TEST(BoxRoll, TwoBoxesHoldTwiceAsMuchAsOne) {
    LuckyGame game;
    const auto open = [](int boxes) {
        return Rarities(Boxes::Roll(OwedPrizes::BoxOf({.kind = Prize::Kind::Box,
                                                       .id = kUltra,
                                                       .amount = boxes,
                                                       .location = BoxEarnLocation::ELO_STEPUPPURCHASE})));
    };
    // Legendary cards are limited per box and not per prize: at level 20 two boxes must give 360
    // cards with 4 of them.
    for (const auto& [level, cards, legends] : {std::tuple(1, 85, 1), {20, 180, 2}}) {
        Boxes::PlayerGachaLevel.Set(level);
        for (const int boxes : {1, 2}) {
            const Counts counts = open(boxes);
            EXPECT_EQ(counts[0] + counts[1] + counts[2] + counts[3], boxes * cards) << level;
            EXPECT_EQ(counts[3], boxes * legends) << level;
        }
    }
}

TEST(BoxRoll, TheFirstBoxPaysForTheFirstUpgrade) {
    LuckyGame game;
    Boxes::OpenAtOnce(Boxes::NextBoxFromStock());
    EXPECT_TRUE(game.Cards().CanUpgrade(2));
}

TEST(BoxLevel, OnlyOpeningsOfTheStoreEarnItAndANeedOfNothingEndsIt) {
    LuckyGame game;
    Boxes::OpenAtOnce(BoxOf(kUltra));
    // The current box is one of the store from here on, and yet the cards added by hand earn
    // nothing. Experience comes with StartGacha and not with the cards.
    Boxes::Instance()->curBoxData = BoxOf(kUltra, BoxEarnLocation::SHOP);
    Boxes::Instance()->AddTotalCardGachaAmount(2, 5);
    Boxes::Instance()->AddNewCardForUser();
    EXPECT_EQ(Boxes::PlayerGacha_CurrentEXP.Get(), 0);

    Boxes::Instance()->StartGacha();  // 85 of the 30, 50 and 80 that the first levels need
    EXPECT_EQ(std::pair(Boxes::PlayerGachaLevel.Get(), Boxes::PlayerGacha_CurrentEXP.Get()), std::pair(3, 5));

    *ConfigManager::instance()->configBoxLevel()->GetFirstConfig() = {.ceiling = 1};
    // Another 85 on top of the 5 would have been enough for the 80 of the next level. The
    // overwritten record asks for nothing, and the level has to stay at 3 instead of rising
    // without end.
    Boxes::Instance()->StartGacha();
    EXPECT_EQ(Boxes::PlayerGachaLevel.Get(), 3);
}

TEST(BoxStocks, RefillByTheServersClockAndKeepWhatIsLeftOfAnInterval) {
    LuckyGame game;
    // Two free boxes and five for ads: seven openings empty both stocks.
    for (int i = 0; i < 7; ++i) Boxes::OpenAtOnce(Boxes::NextBoxFromStock());
    // The hours add up. A free box takes 6 and one for an ad takes 2, so after 5 hours there are 0
    // and 2, and after 6.1 hours 1 and 3: the hour left over from the step before still counts.
    // The nine days at the end fill both to their limits.
    const struct {
        double hours;
        int free, ads;
    } steps[] = {{0, 0, 0}, {5, 0, 2}, {1.1, 1, 3}, {2, 1, 4}, {24 * 9, 2, 5}};
    for (const auto& [hours, free, ads] : steps) {
        game.PassHours(hours);
        EXPECT_EQ(std::pair(Boxes::FreeBoxes.Left(), Boxes::AdsBoxes.Left()), std::pair(free, ads)) << hours;
    }
    // The stock was full for days before this. Had that time been saved, the second box would be
    // back at once and not after 6 hours.
    Boxes::FreeBoxes.Take();
    game.PassHours(5.9);
    EXPECT_EQ(Boxes::FreeBoxes.Left(), 1) << "a full stock saves no time up";
}

TEST(BoxStocks, EverySixthFreeBoxIsBetter) {
    LuckyGame game;
    for (int i = 1; i <= 12; ++i) {
        // Puts a free box back each time, so that the stock for ads is never used. Looking at the
        // next box doesn't count as an opening, which is why it can be asked for twice.
        Boxes::FreeBoxes.count.Set(1);
        EXPECT_EQ(Boxes::NextBoxFromStock().boxType, i % 6 ? BoxType::LOOT : BoxType::UPPER);
        Boxes::OpenAtOnce(Boxes::NextBoxFromStock());
    }
}

TEST(BoxStocks, WithoutAServerTimeTheFirstOnesWorkAndTheGameSaysSo) {
    RealGame game("mission11");
    engine::TimeService::Current().answers = false;
    game.GoToMap();
    game.Play(
        "wait until CardSystemController.Unlocked\ntap TimingGiftIcon\nwait for objNoServerTime\ntap "
        "btnFreeSpin\nwait for panelReward");
    game.Play(
        "wait 1 seconds\ntap panelReward\ntap backBtn\ntap PaymentIcon\ntap boxes 1/btnBuy_Secondary\ntap "
        "btn_OpenBox");
    // Takes the last free box away. What would come next needs the time, and the popup must now
    // say that it has none.
    Boxes::FreeBoxes.Take();
    game.Play("wait for go_NoServerTime");
    EXPECT_EQ(LuckyGame::Copies(), 8);
}

TEST(BoxPopup, AnotherPopupOnTopOpensNoSecondBoxAndFreesTheBackKey) {
    LuckyGame game;
    Boxes::OpenAtOnce(BoxOf(kLoot));
    game.Play("wait 1 seconds\nback\ntap go_ButtonOpenFull");
    EXPECT_TRUE(GUIManager::BlockBack());
    // Lies over the box while its cards are being turned and the back key is blocked. The eight
    // copies at the end are those of one box.
    GUIManager::instance()->ShowView<Popup_BoxGacha_InfoNextLevelView>();
    game.Play("tap OnClickClose\nwait for allCards\nwait 1 seconds\nback\nwait 1 seconds");
    EXPECT_EQ(game.Copies(), 8);
    EXPECT_FALSE(Popup_BoxGachaView::Live() || GUIManager::BlockBack());
}

TEST(BoxPopup, EveryKindIsTurnedOverCardByCardToItsEnd) {
    LuckyGame game;
    const auto tapThrough = [&] {
        game.Run(1);
        // The bound turns a popup that never closes into a failure instead of an endless test.
        for (int tap = 0; tap < 200 && Popup_BoxGachaView::Live(); ++tap)
            game.Play("tap 0.5 0.03\nwait 0.3 seconds");
        EXPECT_FALSE(Popup_BoxGachaView::Live());
        game.Run(5);
    };
    for (const BoxItemData& box :
         {BoxOf(kUltra), Boxes::GenerateCardReward(CardRarity::Legendary, 2, BoxEarnLocation::PASS),
          Boxes::RaidBossBox(0, {})}) {
        Boxes::OpenAtOnce(box);
        tapThrough();
    }
    // These cards are booked before the popup shows them. The sum at the end has them once, so
    // showing them must not add them again.
    Boxes::Instance()->AddTotalCardGachaAmount(2, 5);
    Boxes::Instance()->AddNewCardForUser();
    Boxes::Instance()->OnShowBoxGachaPopUp({}, PopUpGachaBoxUIAction::ShowCardImmediately);
    tapThrough();
    EXPECT_EQ(game.Copies(), 85 + 2 + 2 + 5);
}

TEST(BoxPopup, TheCardKeepsItsShapeWhenTheWindowChangesItsOwn) {
    LuckyGame game;
    Boxes::OpenAtOnce(BoxOf(kLoot));
    game.Play("wait 1 seconds\ntap go_ButtonOpenFull\nwait 1 seconds");
    const engine::Image& view = *engine::FindObject("view3D")->Get<engine::Image>();
    for (const engine::Vec2 window : {engine::Vec2{1920, 1080}, {1280, 960}, {2560, 1080}}) {
        engine::Screen::SetSize(window);
        game.Run(0.1f);
        const engine::Vec2 picture = view.ShownPicture()->Size();
        EXPECT_NEAR(picture.x / picture.y, window.x / window.y, 0.01);
    }
}

TEST(BoxPopup, ThePowersRiseCoversNoNewCard) {
    LuckyGame game;
    game.Play("tap PaymentIcon\ntap boxes 1/btnBuy_Secondary\ntap btn_OpenBox\nwait 1 seconds");
    game.Play("tap go_ButtonOpenFull\nwait for btn_Skip\ntap btn_Skip\nwait 3 seconds");
    const auto power = Static_UpdatePowerView::Live();
    ASSERT_TRUE(power->IsShowing());
    const engine::Rect rise = power->Object().GetBelow<PowerCounter>()->Get<engine::Box>()->AreaOnScreen();
    const auto cards = engine::FindAll<GachaItemCardUI>();
    // Without cards the loop below would check nothing and pass.
    EXPECT_GT(cards.size(), 5u);
    for (const auto& card : cards) {
        const engine::Rect area = card->Get<engine::Box>()->AreaOnScreen();
        // Two areas overlap when they do so in both directions. Those that merely touch at an edge
        // are allowed.
        EXPECT_FALSE(area.x < rise.x + rise.width && rise.x < area.x + area.width &&
                     area.y < rise.y + rise.height && rise.y < area.y + area.height);
    }
}

// The price of the next box is under his pointer when the cards have gone.
TEST(BoxPopup, WhoClicksHisWayThroughTheCardsBuysOneBox) {
    // From hasty to slow clicking. The first box takes 40 of the 900 gold, and 40 seconds of
    // clicks in any of these rhythms must leave the 860. A further 1.1 seconds without a click
    // make the next one count as a purchase, down to 820.
    for (const float seconds : {0.15f, 0.3f, 0.5f, 0.9f}) {
        SCOPED_TRACE(seconds);
        LuckyGame game(R"({"payMoney": "900"})");
        const auto gold = [] { return DSystem::instance()->payMoney(); };
        game.Play("tap PaymentIcon\ntap boxes 2/btnBuy_Secondary\nwait 1 seconds\ntap btn_OpenBox");
        for (float time = 0; time < 40; time += seconds) {
            game.TapAgain();
            game.Run(seconds);
        }
        EXPECT_EQ(gold(), 860);
        EXPECT_TRUE(Popup_BoxGachaView::Live());
        game.Run(1.1f);
        game.TapAgain();
        EXPECT_EQ(gold(), 820) << "after a pause he means it";
    }
}

TEST(BoxPopup, WhoClicksOnAtOnePlaceOpensAllFreeBoxesAndBeginsNoAd) {
    LuckyGame game(R"({"player_current_free_open": 2, "player_current_ads_open": 5})");
    game.Play("tap PaymentIcon\ntap boxes 1/btnBuy_Secondary\nwait 1 seconds\ntap btn_OpenBox");
    // Clicks for 48 seconds, long enough to go through both free boxes. After them the popup has
    // to stay open with the ads untouched.
    for (int click = 0; click < 120; ++click) {
        game.TapAgain();
        game.Run(0.4f);
    }
    EXPECT_EQ(Boxes::FreeBoxes.Left(), 0);
    EXPECT_EQ(Boxes::AdsBoxes.Left(), 5);
    EXPECT_TRUE(Popup_BoxGachaView::Live());
}

TEST(BoxPopup, AnAdThatEndsAfterItHasClosedStillGivesItsBox) {
    LuckyGame game(
        R"({"player_current_free_open": 0, "player_current_ads_open": 1, "first_time_unlock_gacha_card_box": 0})");
    game.Play(
        "set Ads.seconds 5\ntap PaymentIcon\ntap boxes 1/btnBuy_Secondary\ntap btn_OpenBox\ntap "
        "OnClickClosePopUp\nwait 6 seconds");
    EXPECT_EQ(game.Copies(), 0);
    // With a free box at hand, the check at the end can tell where the opened one came from: the
    // free one is still there and the one for the ad is gone.
    Boxes::FreeBoxes.count.Set(1);
    game.Play("tap backBtn\nwait for groupOpening");
    EXPECT_EQ(game.Copies(), 8);
    EXPECT_EQ(std::pair(Boxes::FreeBoxes.Left(), Boxes::AdsBoxes.count.Get()), std::pair(1, 0));
}

TEST(BoxPopup, WithTooLittleGoldItCloses) {
    // One less than the price of 40.
    LuckyGame game(R"({"payMoney": "39"})");
    game.Play("tap PaymentIcon\ntap boxes 2/btnBuy_Secondary\ntap btn_OpenBox\nwait 1 seconds");
    EXPECT_FALSE(Popup_BoxGachaView::Live());
    EXPECT_EQ(DSystem::instance()->payMoney(), 39);
    EXPECT_EQ(game.Copies(), 0);
}

TEST(ComboPack, ItsThreeBoxesOpenOnceWheneverTheGameIsKilled) {
    LuckyGame game;
    const auto openAll = [&] {
        for (int tap = 0; tap < 300 && (!OwedPrizes::All().empty() || Popup_BoxGachaView::Live()); ++tap)
            game.Play("tap 0.5 0.03\nback\nwait 0.3 seconds");
        return std::pair(game.Copies(),
                         Boxes::GetBoxOpenCount(BoxType::LOOT) + Boxes::GetBoxOpenCount(BoxType::PREMIUM));
    };
    // Collects what the game saves while the pack is being opened. Each of these states stands for
    // a moment at which the game could be killed, and is started from below.
    auto stores = game.FlushesDuring([&] {
        ComboCardBoxSystem::instance()->OpenComboBox({kLoot, kLoot, kPremium}, BoxEarnLocation::COMBOCARDBOX);
        EXPECT_EQ(openAll(), std::pair(41, 3));
    });
    // Keeps the states in which the pack is on record. The minimum after it makes sure that
    // several moments in the middle are really tried.
    std::erase_if(stores, [](const auto& store) { return !store.Find("combo_card_box_pack_opening_boxes"); });
    EXPECT_GE(stores.size(), 4u);
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.Arrive();
        // Boxes opened before the kill are in the saved state and the others still have to come,
        // so every start ends at the same 41 cards and 3 openings.
        EXPECT_EQ(openAll(), std::pair(41, 3));
    }
}

TEST(ComboPack, MovesUpAndDownItsLadder) {
    LuckyGame game;
    using Combo = ComboCardBoxSystem;
    Combo::CheckActivatePack();
    EXPECT_EQ(Combo::TodayComboCardBoxPack.Get(), "");
    std::string offered;
    // A plus is a day on which he buys the pack, a minus one on which he doesn't. The digit is
    // noted before the day's sign takes effect, so it shows the days before: the first purchase,
    // on day 7 with pack 1, leads to pack 3 on day 8. Further ones climb by one up to 7, where it
    // stays.
    for (const char day : std::string("------++++++-")) {
        Boxes::Instance()->curBoxData = BoxOf(kPremium, BoxEarnLocation::SHOP);
        Boxes::Instance()->StartGacha();
        Combo::CheckActivatePack();
        offered += Combo::TodayComboCardBoxPack.Get().back();
        Combo::BoughtComboCardBoxPackToday.Set(day == '+');
        Combo::ResetNewDay();
    }
    EXPECT_EQ(offered, "3322211345677");
}

}  // namespace
}  // namespace Orvale::test
