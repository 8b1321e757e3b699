// The second campaign beside the first one: each has its own, and the first comes back as it was.
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/guns/gun_deals.h"
#include "meta/quests/daily_quest_ui.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "shop/bank/shop_bank_layout.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/promotion_system.h"
#include "terms/trade_feature.h"
#include "tests/support/battles.h"
#include "tests/support/outbreak.h"
#include "tests/support/quests.h"
#include "tests/support/spending.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using Boxes = BoxGachaManager;

// All that the normal game has of its own, wherever the player is.
std::string NormalPossessions() {
    // Reads the normal fields and Space::Normal directly, not accessors such as gameMoney(), which
    // answer for the space he is in. That is why it can be called inside the event too. What is
    // added to the normal game later must be added here, or the tests below will not notice its
    // loss.
    const auto& user = *DSystem::instance()->userData;
    std::string text = engine::Format(
        "{0} cash, level {1}.{2}, won {3}{4}, guns {5}held {6}sold {7}skins {8}quests {9}{10} boxes {11} "
        "level {12}.{13}",
        user.gameMoney, user.gunLevel, user.rankLevel, SaveText::Of(user.battleCompleted.ListVal),
        user.highestMissionWonId, SaveText::Of(user.inventory), SaveText::Of(user.equipedItems),
        SaveText::Of(user.unlockinventory), SaveText::Of(user.gunSkinData),
        SaveText::Of(user.dailyQuestDataMain), user.dailyQuestClaimedBigRewardMain ? "!" : "",
        Boxes::FreeBoxes.count.Get(Space::Normal), Boxes::PlayerGachaLevel.Get(Space::Normal),
        Boxes::PlayerGacha_CurrentEXP.Get(Space::Normal));
    // Cards and boosters follow in the order of their containers, so two texts are equal only if
    // this order is the same as well.
    for (const auto& [id, card] : CardSystemController::Instance()->DicActiveCard(Space::Normal))
        text += engine::Format(" card {0}: {1} at {2}", id, card.Quantity, card.Level);
    for (const auto& [kind, booster] : BoosterManager::DicBooster(Space::Normal))
        text += engine::Format(" {0} {1}", kind, booster.RemainItems);
    return text;
}

// Empty entries and inactive icons are left out. Being a set, it ignores the order on the map, and
// two icons of one name count once.
std::set<std::string> ShownIcons() {
    std::set<std::string> names;
    for (const auto& icon : ControlMapView::instance()->mapPoints)
        if (icon && icon->Object().IsActive()) names.insert(std::string(icon->funcName));
    return names;
}

// False also when no icon of that name is on the map, so a check for no dot does not prove that
// the icon is there.
bool HasDot(std::string_view icon) {
    return std::ranges::any_of(ControlMapView::instance()->mapPoints, [&](const auto& each) {
        return each && each->funcName == icon && each->notifier->IsShowing();
    });
}

// The store has to be open, since only rows that exist are found; otherwise the map is empty. Of
// two rows with one name the later one found would stay.
std::map<std::string, bool> BlocksOfStore() {  // by name: says that it ends with the event
    std::map<std::string, bool> blocks;
    for (const auto& row : engine::FindAll<ShopBankRow>())
        blocks[std::string(row->Object().Name())] = row->endsHere->IsActive();
    return blocks;
}

// All that is kept for the event, without moments and in order.
std::map<std::string, std::string> KeptForEvent() {
    // Matches runs of ten or more digits and ISO dates. 1700000000 becomes "then", while 5000
    // stays and is compared.
    static const std::regex moment(R"(\d{10,}|\d{4}-\d\d-\d\dT[\d:.+]+)");
    // Brings the store up to date with the record in memory, because the entries below are read
    // from the store.
    DSystem::instance()->SaveGameLocal();
    std::map<std::string, std::string> kept;
    const engine::Value entries = engine::SettingsStore::Entries();
    for (const auto& [key, value] : entries.AsObject()) {
        if (!key.starts_with("EST_") || key == "EST_dicMissionPos") continue;  // where icons lie is chance
        // Pieces between bars are sorted, as some lists are kept in no fixed order: x|b|a| and
        // x|a|b| come out the same.
        auto pieces = engine::Split(std::regex_replace(value.ToJson(), moment, "then"), "|");
        std::ranges::sort(pieces);
        kept[key] = engine::Join(pieces, "|");
    }
    return kept;
}

}  // namespace

// Does a little of everything in the event and compares the normal game three times: while he is
// still there, after he has left, and after a restart. A new feature with something of its own in
// each space belongs in the middle part.
TEST(Outbreak, LeavesTheNormalGameAsItWas) {
    OutbreakGame game(2, R"({"first_time_open_card_system": 0})");
    DSystem& me = *DSystem::instance();
    const std::string before = NormalPossessions();
    const std::set<std::string> icons = ShownIcons();
    const double power = GunSystem::instance()->GetFirePowerUI();
    // Asks anew at each call, because the same id 10 leads to another battle while he is in the
    // event.
    const auto battle10 = [&] { return me.GetMainMissionBattleConfigById(10)->suggestGunPower; };
    const auto normalBattle10 = battle10();

    game.Enter();
    EXPECT_EQ(me.gameMoney(), 0);
    EXPECT_EQ(me.userData->GunLevel(), 1);
    EXPECT_LT(GunSystem::instance()->GetFirePowerUI(), power / 2);
    EXPECT_NE(battle10(), normalBattle10);
    game.WinNextBattle();
    EXPECT_EQ(me.userData->BattleCompletedVal().Max(), 1);
    EXPECT_GT(me.gameMoney(), 0);
    // Event cash for the spending that follows. What is bought, claimed and opened from here on
    // has its normal counterpart in NormalPossessions().
    me.AddGameMoney(200'000, TradeFeature::Unknown);
    SpendOnTheMap(game);
    FinishQuests(1);
    DailyQuests().Claim(0);
    BoosterManager::Claim(BoosterType::Damage, BoosterManager::Payment::Free);
    Boxes::OpenAtOnce(Boxes::NextBoxFromStock());
    OpenOwedBoxes(game);
    const int level = me.userData->GunLevel();
    // Makes sure that the spending did raise the gun. At level 1 the last check of this test could
    // not tell a kept event from a fresh one.
    EXPECT_GT(level, 1);
    // Checked before Leave() as well, since leaving might put things right and so hide a change
    // made in between.
    EXPECT_EQ(NormalPossessions(), before) << "while he is away";

    game.Leave();
    EXPECT_EQ(NormalPossessions(), before);
    EXPECT_EQ(ShownIcons(), icons);
    EXPECT_DOUBLE_EQ(GunSystem::instance()->GetFirePowerUI(), power);
    EXPECT_EQ(battle10(), normalBattle10);
    // Up to here the values could come from memory; after this they come from what was saved.
    game.RestartAndArrive();
    EXPECT_EQ(NormalPossessions(), before) << "after a restart";
    EXPECT_DOUBLE_EQ(GunSystem::instance()->GetFirePowerUI(), power);
    game.Enter();
    // Asks for the instance again, as the reference me was bound before the restart.
    EXPECT_EQ(DSystem::instance()->userData->GunLevel(), level) << "the event goes on where he left it";
}

TEST(Outbreak, TheBackKeyClosesItsWelcomeAndStaysThere) {
    OutbreakGame game;
    // Goes in by taps and stops while the welcome is open, because that popup is what the back key
    // must close first.
    game.Play("tap 17/EventIcon\nwait 0.5 seconds\ntap OnBtnExploreClick\nwait 1 seconds");
    // Without the welcome on screen the checks below would pass or fail for other reasons, so the
    // test stops here.
    ASSERT_TRUE(engine::FindObject("OnCloseEventFirstShow"));
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(engine::FindObject("OnCloseEventFirstShow"));
    // One press closes one popup: it neither asks him to leave nor takes the news beneath along.
    // The second press closes the news, and he is still in the event.
    EXPECT_FALSE(Popup_EST_ExitView::Live());
    EXPECT_TRUE(Popup_WhatsNewView::Live());
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(Popup_WhatsNewView::Live());
    EXPECT_EQ(game.Now(), OutbreakGame::State::InSpecialSpaceEvent);
}

// A kill in that space, at whatever moment, brings him back to his normal game.
TEST(Outbreak, LeavesTheNormalGameAloneWheneverTheGameIsKilled) {
    OutbreakGame game;
    game.RestartAndArrive();  // with the day's quests in his record
    const std::string before = NormalPossessions();
    const double power = GunSystem::instance()->GetFirePowerUI();
    // Going in, buying an upgrade and leaving are all watched, so the stores come from every stage
    // of a visit at which the game saved.
    const auto stores = game.FlushesDuring([&] {
        game.Enter();
        DSystem::instance()->AddGameMoney(50'000, TradeFeature::Unknown);
        game.Play("tap ShopIcon\nwait 1 seconds\ntap Upgrade\nwait 0.5 seconds\ntap backBtn\nwait 1 seconds");
        game.Leave();
    });
    for (const auto& store : stores) {
        game.RestartFrom(store);
        // Goes to the map without Enter(), so what is compared is where the restart itself has put
        // him.
        game.GoToMap();
        EXPECT_EQ(NormalPossessions(), before);
        EXPECT_DOUBLE_EQ(GunSystem::instance()->GetFirePowerUI(), power);
    }
}

TEST(Outbreak, TheNextOneBeginsAsIfThereHadBeenNone) {
    OutbreakGame game(2);
    game.Enter();
    // Taken right after the first entry, as the picture of an untouched event that the second
    // entry must match.
    const auto fresh = KeptForEvent();
    game.WinNextBattle();
    DSystem::instance()->AddGameMoney(200'000, TradeFeature::Unknown);
    SpendOnTheMap(game);
    FinishQuests(1);
    DailyQuests().Claim(0);
    BoosterManager::Claim(BoosterType::Damage, BoosterManager::Payment::Free);
    Boxes::OpenAtOnce(Boxes::NextBoxFromStock());
    OpenOwedBoxes(game);
    game.Leave();
    // Proves that the visit left traces. Otherwise the equality at the end would hold even if
    // nothing were ever cleared.
    EXPECT_NE(KeptForEvent(), fresh);
    // Sets the end directly, without waiting for the time to run out or collecting any prizes.
    game.Event().SetMyState(OutbreakGame::State::EndEvent);
    engine::SettingsStore::Delete("short_time_events_aside");  // the calendar names the same one again
    game.Enter();
    // Covers every key with the event's prefix, except the icon places. A new key that is not
    // reset for the next event fails here.
    EXPECT_EQ(KeptForEvent(), fresh);
}

TEST(Outbreak, ShowsOnItsMapWhatItsFormHas) {
    // Form 1 shows these seven icons, and the later forms show them and the quests.
    const std::set<std::string> first{"Payment", "TimingGift", "CardSystem", "Battle",
                                      "Shop",    "EventRank",  "Buff"};
    std::set<std::string> later = first;
    later.insert("Quest");
    for (const int form : {1, 2, 3}) {
        OutbreakGame game(form);
        game.Enter();
        EXPECT_EQ(ShownIcons(), form == 1 ? first : later) << "form " << form;
        // The two objects come step by step: form 1 has neither, form 2 has the first, form 3 has
        // both.
        EXPECT_EQ(static_cast<bool>(engine::FindObject("AFKReward")), form > 1);
        EXPECT_EQ(static_cast<bool>(engine::FindObject("EST_Token")), form == 3);
        // Looks again after a battle, since he comes back to the map from another place and the
        // icons must be the same.
        game.WinNextBattle();
        EXPECT_EQ(ShownIcons(), form == 1 ? first : later) << "after a battle in form " << form;
    }
}

TEST(Outbreak, SaysInItsArmouryHowManyLevelsAGunAllowsThere) {
    OutbreakGame game;
    // Opens the armoury, reads the tip and goes back to the map, so it can be used in either space
    // and leaves no screen open.
    const auto tip = [&] {
        game.Play("tap ShopIcon\nwait 1 seconds");
        const std::string text = engine::FindObject("_tip1")->Get<engine::Label>()->Text();
        game.Play("tap backBtn\nwait 1 seconds");
        return text;
    };
    EXPECT_EQ(tip(), "Each gun you own allows 10 more levels.");
    game.Enter();
    EXPECT_EQ(tip(), "Each gun you own allows 30 more levels.");
}

TEST(Outbreak, SaysThatAllIsWonAndSellsNothingForBattlesThen) {
    for (const int form : {1, 2, 3}) {
        SCOPED_TRACE(form);
        OutbreakGame game(form);
        // With 48 won there are two battles left, so the test can watch the step from almost all
        // to all.
        DSystem::instance()->userData->EST_battleCompleted.Init({1, 48});
        game.Enter();
        // Uses energy up until at most 1 is left, without playing these battles. That is too
        // little for two, so there is a reason to sell more.
        auto& energy = *EventShortTimeEnergyController::instance();
        while (energy.CurEnergy() > 1) energy.StartBattle();
        // Lets the game run on for a moment, so that the map has taken up the changed energy
        // before its button is read.
        game.Run(1.1f);
        const auto sellsEnergy = [] {
            return engine::FindObject("AddEnergy")->Get<engine::Button>()->IsInteractable();
        };
        const auto sold = [] {
            std::vector<std::string> skus;
            for (const auto* pack : PromotionSystem::instance()->GetLivePromos()) skus.push_back(pack->sku);
            return skus;
        };
        EXPECT_FALSE(engine::FindObject("AllWon"));
        EXPECT_TRUE(HasDot("Shop"));
        EXPECT_TRUE(sellsEnergy());
        EXPECT_THAT(sold(), testing::Contains(energy.RefillSKU));
        // The energy from the ad covers both battles that are left, so button and refill pack must
        // go although not all is won yet.
        energy.OnAdsRewarded();
        game.Run(1.1f);
        EXPECT_FALSE(sellsEnergy()) << "it is enough for the last two";
        EXPECT_THAT(sold(), testing::Not(testing::Contains(energy.RefillSKU)));
        game.WinNextBattle();
        EXPECT_FALSE(engine::FindObject("AllWon"));
        // The fiftieth battle. After the forty-ninth the sign must still be missing, and only now
        // may it appear.
        game.WinNextBattle();
        game.Run(2);
        EXPECT_TRUE(engine::FindObject("AllWon"));
        EXPECT_FALSE(sellsEnergy());
        // Stricter than before: not just the refill but every pack has to be gone.
        EXPECT_THAT(sold(), testing::IsEmpty());
        EXPECT_FALSE(HasDot("Payment")) << "for a free box";
        EXPECT_FALSE(HasDot("Shop")) << "for a skin to claim";
        game.Play("tap addCashBtn\nwait 1.5 seconds");
        // Only gold stays on sale, the block that does not end with the event.
        EXPECT_THAT(BlocksOfStore(), testing::ElementsAre(testing::Pair("Row_GOLD_0", false)));
        game.Play("tap backBtn\nwait 1 seconds");
        const Price gold = Price::Gold(1);
        // The callback fails the test if it runs, so the tap below may close whatever is shown but
        // must not lead to a purchase.
        GunDeals::AskToBuy(3006, 3008, gold, [] { ADD_FAILURE() << "a gun for gold"; });
        game.Play("wait 1 seconds\ntap OKBackkey\nwait 1 seconds");
        // The first form has no quest icon to tap.
        if (form > 1) {
            game.Play("tap QuestIcon\nwait 1 seconds");
            for (const auto& quest : engine::FindAll<DailyQuestUI>())
                EXPECT_FALSE(quest->btnGo->Object().IsActive()) << quest->Object().Name();
            game.Play("tap backBtn\nwait 1 seconds");
        }
        game.Leave();
        // The sign belongs to the event, so it must not stay on the normal map.
        EXPECT_FALSE(engine::FindObject("AllWon"));
    }
}

TEST(Outbreak, SellsNoCashForMoneyAndSaysWhatEndsWithIt) {
    OutbreakGame game;
    // Opens the store by the cash button, notes the chosen category and the blocks, and closes it
    // again, so that both spaces are asked in the same way.
    const auto goods = [&] {
        game.Play("tap addCashBtn\nwait 1.5 seconds");
        const auto blocks = BlocksOfStore();
        const auto category = ShopBankView::Instance->SelectedCategory();
        game.Play("tap backBtn\nwait 1 seconds");
        return std::pair(category, blocks);
    };
    const auto [atHome, before] = goods();
    EXPECT_EQ(atHome, ShopBankCategoryType::CASH);
    game.Enter();
    using Blocks = std::map<std::string, bool>;
    const auto there = goods();
    // The same button leads to the exchange here, since cash has no block of its own in the
    // event's store.
    EXPECT_EQ(there.first, ShopBankCategoryType::EXCHANGE);
    // The list stands in its own parentheses because the macro would take the commas within its
    // braces for further arguments.
    EXPECT_EQ(
        there.second,
        (Blocks{
            {"Row_OFFER_0", true}, {"Row_BOX_0", true}, {"Row_GOLD_0", false}, {"Row_EXCHANGE_0", true}}));
    game.Leave();
    // Back at home both the first category and the blocks must be as before.
    EXPECT_EQ(goods(), std::pair(atHome, before));
}

TEST(Outbreak, ItsSpinnerShowsNoPrizeThatNeverComes) {
    OutbreakGame game;
    game.Enter();
    std::vector<SlotPrize> slots;
    for (int id = 1; id <= 8; ++id) slots.push_back(SlotPrize::OfRow(id));
    // A prize is known by its kind and value, so two slots that hold the same one count as one.
    const auto nameOf = [](const SlotPrize& prize) { return std::pair(prize.RewardType, prize.RewardValue); };
    std::set<std::pair<SpinnerRewardType, int>> shown, won;
    for (const SlotPrize& prize : slots) shown.insert(nameOf(prize));
    // Each prize must come at least once in 200 spins. One that comes once in twenty would be
    // missed with a chance of 0.95 to the power of 200, less than one in 20,000.
    for (int spin = 0; spin < 200; ++spin)
        won.insert(nameOf(slots[*LuckySpinnerManager::Spin(slots, LuckySpinnerManager::Payment::Ad)]));
    EXPECT_EQ(won, shown);
}

TEST(Outbreak, TheBackKeyLeadsToTheWayOut) {
    OutbreakGame game;
    game.Enter();
    const auto asks = [] { return static_cast<bool>(Popup_EST_ExitView::Live()); };
    game.Play("back\nwait 1 seconds");
    EXPECT_TRUE(asks());
    // Goes from the question to the ranks. The back key must then return to the question and not
    // to the bare map.
    game.Play("tap MilestoneMiniPanel\nwait 1.5 seconds");
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_EventRankView>());
    game.Play("back\nwait 1.5 seconds");
    EXPECT_TRUE(asks()) << "he came from there";
    // Back on the question itself means no: it closes and he stays in the event.
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(asks());
    EXPECT_EQ(game.Now(), OutbreakGame::State::InSpecialSpaceEvent);
    game.Leave();
}

TEST(Outbreak, TheMilestonesComeBackHoweverTheWayOutCloses) {
    OutbreakGame game;
    game.Enter();
    // Being active is not enough. The path shows whether the panel hangs in its place on the map,
    // as it can also be tapped while the question is open.
    const auto onMap = [] {
        const auto panel = engine::FindObject("MilestoneMiniPanel");
        return panel && panel->IsActive() && panel->Path().find("Milestones") != std::string::npos;
    };
    ASSERT_TRUE(onMap());
    // Goes two screens deep from the question, to the ranks and then to the store. The three
    // presses below lead out again, one at a time.
    game.Play(
        "back\nwait 1 seconds\ntap MilestoneMiniPanel\nwait 1.5 seconds\ntap addGoldBtn\nwait 1.5 seconds");
    game.Play("back\nwait 1.5 seconds\nback\nwait 1.5 seconds\nback\nwait 1.5 seconds");
    EXPECT_TRUE(onMap());
}

TEST(Outbreak, TimeThatRunsOutEndsNoBattle) {
    OutbreakGame game;
    game.Enter();
    game.StartNextBattle();
    // The time runs out in the middle of a battle; he must stay in the event's space until he has
    // fought it out.
    game.SkipTime();
    EXPECT_TRUE(EventShortTimeController::IsInSpecialSpace());
    FightWithBot(game);
    LeaveResult(game);
    OpenOwedBoxes(game);
    WaitForOutbreak(game, OutbreakGame::State::CollectReward);
    EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing());
    // The late battle still counts for the event, and the normal record of 31 is untouched.
    EXPECT_EQ(DSystem::instance()->userData->EST_battleCompleted.Max(), 1);
    EXPECT_EQ(DSystem::instance()->userData->battleCompleted.Max(), 31);
}

}  // namespace Orvale::test
