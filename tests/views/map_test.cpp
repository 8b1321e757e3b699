// The screens between the battles, in the real game.
#include <gmock/gmock.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/tween.h"
#include "engine/data/settings_store.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/tower/tower_info_view.h"
#include "net/network_infos.h"
#include "terms/trade_feature.h"
#include "tests/support/real_game.h"
#include "tutorial/tutorial_hand.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/popup_controller.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {
namespace {

using test::RealGame;

// Screens that need a battle, a season, or something that their opener prepares.
constexpr std::string_view kNotOverTheMap[] = {"Popup_PauseGameView",           "Popup_UpdatePowerView",
                                               "Popup_QuestPassRewardInfoView", "Popup_PromotionPackView",
                                               "Screen_SettingInGameView",      "Screen_MissionInfoView",
                                               "Screen_ReceiveWeaponView",      "Screen_QuestPassView",
                                               "Screen_RaidPassView",           "Screen_PurchasePassView"};

// Looks the map up at each call, because a restart of the game replaces it. It may only be used
// while the map exists.
ControlMapView& TheMap() { return *ControlMapView::instance(); }
// Both halves are needed: the older host knows whether the map is the current place, and the top
// bar's back button shows whether a screen lies over it.
bool IsOnBareMap() {
    return GuiManager::instance()->CheckOnWorldMap() && !TopPersistentHUD::Instance()->backUGUI->IsActive();
}

std::vector<int> MissionsOnMap() {
    std::vector<int> missions;
    for (const auto& icon : TheMap().GetListIconMissionOnMap()) missions.push_back(icon->MissionInfoId);
    return missions;
}

// An icon hangs directly below its slot, so the parent's name identifies the place. The order is
// that of MissionsOnMap.
std::vector<std::string> SlotsOfMissions() {
    std::vector<std::string> slots;
    for (const auto& icon : TheMap().GetListIconMissionOnMap())
        slots.push_back(icon->Object().Parent()->Name());
    return slots;
}

// The member is constructed before the constructor's body runs, so the game exists when it is sent
// to the map. Each test therefore begins on the map with a fresh game.
struct WorldMap : testing::Test {
    WorldMap() { game.GoToMap(); }

    RealGame game;
};

TEST(MapTour, ItsLanguageAndItsMissionsAreThereAfterARestart) {
    RealGame game(RealGame::ProfileOfTour("map"));
    game.PlayTour("map");
    EXPECT_TRUE(IsOnBareMap());
    // Noted before the restart, so that the comparison shows whether the icons return to the same
    // places and not merely the same missions.
    const auto slots = SlotsOfMissions();
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(ResourceStringController::Instance()->language(), Language::German);
    EXPECT_EQ(SlotsOfMissions(), slots);
}

TEST_F(WorldMap, OffersMoreMissionsAsThePlayerGoesOnAndKeepsThemApart) {
    EXPECT_EQ(MissionsOnMap(), (std::vector{3, 4}));
    // A fresh player sees missions 3 and 4; from here on there are three, for example 6, 7 and 8
    // once 5 is won. ASSERT stops at the first wrong step, since the later ones build on it.
    for (int won = 5; won < 30; ++won) {
        TheMap().CheatMission(won);
        ASSERT_EQ(MissionsOnMap(), (std::vector{won + 1, won + 2, won + 3}));
        const auto slots = SlotsOfMissions();
        // The set drops duplicates, so a size of 3 means that no two icons share a slot.
        ASSERT_EQ(std::set(slots.begin(), slots.end()).size(), 3u);
        // Places remembered for missions that are already won must be dropped, or the table would
        // grow with every step.
        ASSERT_EQ(DSystem::instance()->userData->DicMissionPos().size(), 3u);
    }
}

TEST_F(WorldMap, MissionsFindAPlaceWhenNoSlotIsFree) {
    // With the same offset for every slot they all lie on one spot, so none keeps its distance
    // from the others.
    for (engine::SceneObject* slot : TheMap().Find("root/map/obListPos")->Children())
        slot->Get<engine::Box>()->SetOffset({});
    // A remembered place that is of no use either. Neither this nor the crowded slots may cost a
    // mission its icon.
    DSystem::instance()->userData->DicMissionPos()[3] = 1000;
    TheMap().Refresh();
    EXPECT_EQ(MissionsOnMap(), (std::vector{3, 4}));
}

TEST_F(WorldMap, IconsCallOnlyTheActionsOfItsTable) {
    for (const auto* icon : *ConfigManager::instance()->configIconOnMapUI()) {
        if (icon->funcAction == "Battle" || icon->funcAction == "DailyBonus" || icon->funcAction == "Mail")
            continue;
        ControlMapView::UpdateCountFrameClick();
        TheMap().RunIconAction(icon->funcAction, 0);
    }
    game.ExpectError("no action \"CheatMission\"");
    // The names in the table come from data, so a method of the map that isn't meant for icons
    // must be refused by name. The highest won mission stays 2 instead of becoming 40.
    TheMap().RunIconAction("CheatMission", 40);
    EXPECT_EQ(DSystem::instance()->userData->HighestMissionWonId(), 2);
}

TEST_F(WorldMap, NeverClosesAndCannotBeDraggedOffTheScreen) {
    for (const auto layer : {ViewLayerType::Main, ViewLayerType::Topmost})
        GUIManager::instance()->BackHandle(layer);
    EXPECT_TRUE(IsOnBareMap());
    game.Run(2);
    // Four drags of more than half the screen in the same direction would carry the map far away
    // if nothing held it. Its edges must still meet those of the screen to within one unit.
    for (int i = 0; i < 4; ++i) game.Play("drag 0.2 0.2 0.8 0.8 0.2");
    const engine::Rect island = TheMap().map->AreaOnScreen();
    EXPECT_NEAR(island.x, 0, 1);
    EXPECT_NEAR(island.y, 0, 1);
}

TEST_F(WorldMap, EveryScreenAndPopupOpensOverItAndClosesAgain) {
    GUIManager& screens = *GUIManager::instance();
    // Goes through the registry instead of a list of its own, so a new wrapper is tested as soon
    // as it is registered. Wrappers on the two upper layers, those that need an event and those in
    // kNotOverTheMap are left out.
    for (const WrapperKind& kind : WrapperKind::All()) {
        const std::string& name = kind.type().name;
        const bool staysOpen = kind.layer() == ViewLayerType::Highest || kind.layer() == ViewLayerType::Top;
        const bool needsAnEvent = name.find("_ELO_") != name.npos || name.find("_EST_") != name.npos ||
                                  name.find("EventRank") != name.npos;
        if (staysOpen || needsAnEvent || IsOneOf(name, kNotOverTheMap)) continue;
        // Adds the wrapper's name to any failure in this round.
        SCOPED_TRACE(name);
        screens.ShowView(kind.type());
        game.Run(0.5f);
        ASSERT_TRUE(screens.IsCurrentView(kind.type()));
        screens.BackInner(kind.layer());
        game.Run(0.5f);
        // A screen that stayed open would spoil the rounds after it, so the test stops here
        // instead of going on.
        ASSERT_TRUE(IsOnBareMap());
    }
}

TEST_F(WorldMap, QueuedPopupsOpenOneAtATimeByTheirRank) {
    using enum PopupController::POPUP_NAME;
    PopupController& queue = *PopupController::Instance();
    std::vector<PopupController::POPUP_NAME> opened;
    const auto push = [&](PopupController::POPUP_NAME name) {
        // The name is captured by value because the callback runs long after push has returned.
        queue.Push([&, name](auto&) { opened.push_back(name); }, name);
    };
    game.Play("tap ShopIcon\nwait 1 seconds");
    // Pushed in another order than they are to open: the rating comes last and opens first,
    // followed by the daily reward.
    for (const auto name : {DAILYREWARD, EVENTPACK, GAMERATING}) push(name);
    game.Run(1);
    EXPECT_TRUE(opened.empty()) << "the map is covered";
    // Uncovering the map lets just one popup out. The next has to wait for Pop, however long the
    // map stays free.
    game.Play("back\nwait 2 seconds");
    EXPECT_EQ(opened, std::vector{GAMERATING});
    queue.Pop(0.5f);
    game.Run(1);
    EXPECT_EQ(opened, (std::vector{GAMERATING, DAILYREWARD}));
}

TEST_F(WorldMap, IgnoresClicksRightAfterAScreenHasClosed) {
    // Begins the short time in which clicks are ignored, so the first call of Battle does nothing.
    // FixCountFrameClick ends it, and the same call then opens the mission.
    ControlMapHelper::UpdateCountFrameClick();
    ControlMapHelper::Battle(3);
    EXPECT_TRUE(IsOnBareMap());
    ControlMapHelper::FixCountFrameClick();
    ControlMapHelper::Battle(3);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_MissionInfoView>());
}

TEST_F(WorldMap, ACardGrowsOutOfItsPinAndEachWayBackLeadsToTheMap) {
    // The device's back key and two different buttons take separate paths but must leave the same
    // state behind: a bare map and no sub-state.
    for (const char* back : {"back", "tap btnBack", "tap backBtn"}) {
        game.Play("tap Mission 4\nwait 1 seconds");
        EXPECT_EQ(DSystem::instance()->curBattleIDSelect, 4);
        // The point a card grows from is looked up by the type of its screen, so it has to be the
        // pin that was tapped last.
        EXPECT_EQ(
            GUIManager::instance()->FindPointInWorldMap(Screen_MissionInfoView::DescribedType())->Name(),
            "Mission 4");
        game.Play(back);
        game.Run(1);
        EXPECT_TRUE(IsOnBareMap()) << back;
        EXPECT_EQ(DSystem::instance()->subMapState(), SubMapState::MAP_STATE_NONE);
    }
}

TEST_F(WorldMap, TheCardOfAnUnknownMissionShowsNothingAndCannotStart) {
    game.Play("tap Mission 3\nwait 1 seconds");
    MissionInfoView& card = *MissionInfoView::instance();
    // Puts an id without a battle into the player's data, as a damaged or outdated profile might
    // hold.
    DSystem::instance()->userData->DicMission()[0].battleInfoID = -7;
    game.ExpectError("the mission -7 has no battle");
    card.ShowMissionInfo(MissionType::Normal, -7);
    // The start button may be missing or disabled; either will do.
    for (const auto& button : card.Object().GetAllBelow<engine::Button>())
        EXPECT_FALSE(button->Name() == "btnStart" && button->IsInteractable());
    // Called directly, past the disabled button, because the handlers have to refuse by
    // themselves. A second later the game must still be on the map.
    card.OnStartClick();
    card.OnButtonForceStart();
    game.Run(1);
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_MAP);
}

TEST_F(WorldMap, AMessageIsAnsweredOnceAndTheNextOutlivesItsClosing) {
    DMessageBox& box = *DMessageBox::instance();
    int answers = 0;
    box.Ask("Buy", "Sure?", [&] { ++answers; });
    // The handler is called once more after the tap, like a second click while the box is closing.
    // The purchase must not be made twice.
    game.Play("wait 2 seconds\ntap Yes\ncall DMessageBox.OnBtnYes");
    EXPECT_EQ(answers, 1);
    // Shown while the answered question is still closing. The end of that closing must not hide
    // the new message, which the check a second later would reveal.
    box.ShowNotice("Done", "It is yours.");
    game.Run(1);
    EXPECT_TRUE(box.IsMessageBoxShowing());
    game.Play("back\nwait 1 seconds");
    EXPECT_TRUE(IsOnBareMap());
}

TEST_F(WorldMap, TheBotStartsTheFirstMissionAndGetsNoPopups) {
    CheatManager::instance()->SetAuto(true);
    // The callback fails the test if it ever runs. The list is checked as well, because a popup
    // that was merely queued would open later.
    PopupController::Instance()->Push([](auto&) { ADD_FAILURE(); }, PopupController::POPUP_NAME::GENERAL);
    EXPECT_THAT(PopupController::Instance()->PopupList, testing::IsEmpty());
    game.RunUntil([] { return DSystem::instance()->gameNextState == GameState::GAME_STATE_LOADING_SENCE; },
                  "the battle's load", 5);
    // Of missions 3 and 4, which a fresh player has, the bot takes the first.
    EXPECT_EQ(DSystem::instance()->curBattleIDSelect, 3);
}

TEST_F(WorldMap, SettingsAreKeptByAcceptAndDroppedByClose) {
    // Asks for the user data at each call, so it also reads the right one after the restart below.
    const auto hasMusic = [] { return DSystem::instance()->userData->isEnableSoundBG(); };
    game.Play("tap settingBtn\nwait 1 seconds\ntap musicLb\nback\nwait 1 seconds");
    EXPECT_TRUE(hasMusic());
    EXPECT_TRUE(IsOnBareMap());
    game.Play("tap settingBtn\nwait 1 seconds\ntap musicLb\ntap btnSave\nwait 1 seconds");
    EXPECT_TRUE(TopPersistentHUD::Instance()->IsActive());
    // Starts again from the last flush and not from the state in memory. The setting must
    // therefore have been written when it was accepted.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_FALSE(hasMusic());
}

TEST_F(WorldMap, TheSettingsShowWhatWorksWithoutAServer) {
    ServerConfigManager::instance()->IsEnableGiftCode = true;
    // Winning up to mission 200 keeps the player's progress from being the reason why a button is
    // missing.
    TheMap().CheatMission(200);
    const auto shows = [](std::string_view name) {
        return std::ranges::any_of(engine::FindAll<engine::Button>(),
                                   [&](const auto& button) { return button->Name() == name; });
    };
    game.Run(1);
    EXPECT_TRUE(shows("settingBtn"));
    game.Play("tap settingBtn\nwait 1 seconds\ntap AccountTab\nwait 1 seconds");
    // Without a server there is nothing to sync with, but a gift code and a new name are still
    // offered.
    EXPECT_FALSE(shows("syncBtns")) << "there is no server";
    EXPECT_TRUE(shows("goGiftcode") && shows("OnButtonChangeName"));
}

TEST_F(WorldMap, TheCardTakesTheShopsTitleAndHandAwayAgain) {
    game.Play("tap Mission 3\nwait 1 seconds");
    const auto title = TopPersistentHUD::Instance()->Object().GetAllBelow<engine::Label>(true);
    const auto viewTitle = *std::ranges::find(title, "viewTitle", [](const auto& it) { return it->Name(); });
    // The shop puts its title into the shared top bar and asks for the hand to be kept. Both
    // outlive the moment in which another screen covers the shop.
    game.Play("tap FirstGun\nwait 1 seconds");
    EXPECT_NE(viewTitle->Text(), "");
    EXPECT_TRUE(WeaponShopView::Instance->KeepHand);
    GUIManager::instance()->ShowView<Screen_MissionInfoView>();  // the shop stays below it
    game.Run(1);
    // The shop hasn't been closed, so no closing code of its own clears these. The card has to do
    // it when it comes to the top.
    EXPECT_EQ(viewTitle->Text(), "");
    EXPECT_FALSE(WeaponShopView::Instance->KeepHand);
}

TEST_F(WorldMap, NothingHangsOnTheScreenWhenALoadEndsAllMotion) {
    TopPersistentHUD& bar = *TopPersistentHUD::Instance();
    // Counts the pictures in the bar and the labels of the bubble, the two places where the
    // effects add widgets. The number before them is the measure, so the bar's own pictures don't
    // matter.
    const auto shown = [&] {
        return bar.Object().GetAllBelow<engine::Image>().size() +
               BubbleMessage::Instance()->Object().GetAllBelow<engine::Label>().size();
    };
    const auto before = shown();
    BubbleMessage::Instance()->Show("Wait");
    bar.ShowCashEffect({100, 100}, 500, engine::Picture::Named("Icons/Loot/Cash"));
    game.Run(0.3f);
    EXPECT_EQ(shown(), before + 6);
    // Kills the running tweens halfway, as a load does. Widgets that are removed only when their
    // motion arrives would stay on the screen for good.
    engine::Tween::KillAll();
    game.Run(0.1f);
    EXPECT_EQ(shown(), before);
}

TEST(MissionCard, AsksForTheGunLevelThatPlayersHaveByThen) {
    for (const auto& [mission, level] : {std::pair(40, "x31"), {80, "x41"}, {200, "x53"}}) {
        const std::string won = std::to_string(mission - 1);
        // Only a mission just after the highest won one is on the map, so the profile is made to
        // fit. For mission 40 it reads "1|39|" and 39.
        RealGame game("mission3",
                      R"({"BattleCompleted": "1|)" + won + R"(|", "highestMissionWonId": )" + won + "}");
        game.GoToMap();
        game.Play("tap Mission " + std::to_string(mission) + "\nwait 1 seconds");
        const auto labels = MissionInfoView::instance()->Object().GetAllBelow<engine::Label>();
        const auto shown =
            std::ranges::find(labels, "addStarNum", [](const auto& label) { return label->Name(); });
        // Has to be an ASSERT, because the next line reads through the iterator.
        ASSERT_NE(shown, labels.end());
        EXPECT_EQ((*shown)->Text(), level) << mission;
    }
}

// Wherever on the map it has grown from.
TEST(MissionCard, TheHandThatLeadsToAnUpgradeLeavesBackFree) {
    // The seed decides where the icons lie, and with that the place the card grows from. One lucky
    // place would prove little, so five are tried.
    for (const std::uint64_t seed : {1, 2, 3, 4, 5}) {
        RealGame game("modes", R"({"GunLevel": 24, "current_tower": 33})", seed);
        game.GoToMap();
        game.Play("wait 3 seconds\ntap Mission 23\nwait 1 seconds");
        const auto& card = MissionInfoView::instance()->Object();
        const auto hands = card.GetAllBelow<TutorialHand>();
        ASSERT_EQ(hands.size(), 1u);
        const auto middleOf = [](const engine::SceneObject& widget) {
            return widget.Get<engine::Box>()->AreaOnScreen().Centre();
        };
        // A larger y is higher on the screen. The hand's middle must lie above that of the widget
        // it points at.
        EXPECT_GT(middleOf(hands[0]->Object()).y, middleOf(*hands[0]->Object().Parent()).y)
            << seed << ": below it is Back";
    }
}

TEST(MapHand, SendsAPlayerWhoIsTooWeakForHisMissionsToAFloorThatHeCanWinOrToTheRaid) {
    // One row for each target: 22 wins lead on to a normal mission, 45 wins with the tower at
    // floor 1 to the tower, and the same wins with floor 60 to the raid.
    struct Case {
        int won, floor;
        MissionType target;
    };
    for (const Case& test : {Case{22, 1, MissionType::Normal}, Case{45, 1, MissionType::Extreme},
                             Case{45, 60, MissionType::RaidBoss_QZ2}}) {
        RealGame game("modes");
        game.GoToMap();
        // Written for its side effect: indexing adds the gun that the floor suggests to the
        // inventory.
        DSystem::instance()->userData->Inventory()[TowerInfoView::Floor(test.floor)->suggestGun];
        TowerInfoView::SetCurTower(test.floor);
        TheMap().CheatMission(test.won);
        // Covers the map and comes back to it, so that the hand is chosen anew for the changed
        // player.
        game.Play("tap settingBtn\nwait 1 seconds\nback\nwait 2 seconds");
        EXPECT_EQ(TheMap().CurrentTypeTutorialHand, test.target) << test.won << " " << test.floor;
        // Only a normal mission is remembered, as the one after the last win: 23 after 22. For the
        // other targets it is 0.
        EXPECT_EQ(TheMap().cacheBattleInfoIDForTutorial,
                  test.target == MissionType::Normal ? test.won + 1 : 0);
    }
}

TEST_F(WorldMap, ASocialPagePaysOnce) {
    const auto gold = DSystem::instance()->payMoney();
    // Two taps in one visit, and the whole visit is repeated after a restart. Of these four taps
    // just one may pay.
    const char* visit = "tap settingBtn\nwait 1 seconds\ntap AccountTab\ntap goDiscordBtn\ntap goDiscordBtn";
    NetworkInfos::Servers().DISCORD_FANPAGE = "https://example.com";
    game.Play(visit);
    // The payment and the note that it was made must both be in the last flush, or the second
    // visit would pay again or the first would be lost.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    NetworkInfos::Servers().DISCORD_FANPAGE = "https://example.com";
    game.Play(visit);
    // One payment of 5, counted from the balance before the first visit.
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 5);
}

TEST_F(WorldMap, AButtonWhoseAddressIsMissingIsNotThere) {
    ServerSettings& addresses = NetworkInfos::Servers();
    // The first round has no addresses and the second has them, so a button that is simply gone
    // for good would fail too.
    for (const std::string address : {"", "https://example.com"}) {
        addresses.FACEBOOK_FANPAGE = addresses.PolicyPage = addresses.SupportEmail = address;
        const auto expect = [&](const char* button) {
            game.Run(1);
            // Looks for the object itself: without an address the button must not be there at all,
            // not merely be disabled.
            EXPECT_EQ(static_cast<bool>(engine::FindObject(button)), !address.empty()) << button;
        };
        game.Play("tap settingBtn\nwait 1 seconds\ntap AccountTab");
        expect("goFacebookBtn");
        expect("goSupport");
        game.Play("back\nwait 1 seconds");
        GUIManager::instance()->ShowView<Popup_VipSubscriptionView>();
        expect("groupPrivacyAndTermOfUse");
        game.Play("back\nwait 1 seconds");
        DSystem::instance()->ShowGDPRPolicy([] {});
        expect("ReadFirst");
        // Closes the policy dialog, so that the next round begins on the map again.
        game.Play("tap Decline\nwait 1 seconds");
    }
}

TEST_F(WorldMap, ADeletedAccountStaysDeleted) {
    game.Play(
        "tap settingBtn\nwait 1 seconds\ntap AccountTab\ntap DeleteAccountClick\ntap Yes\nwait 0.5 seconds");
    // Gives a delayed save the time to write the old progress back, which the restart would then
    // bring to light.
    game.Run(3);
    game.Restart();
    EXPECT_EQ(engine::SettingsStore::GetInt("highestMissionWonId"), 0);
}

TEST_F(WorldMap, TheTopBarCountsARewardUpToTheTrueBalance) {
    TopPersistentHUD& bar = *TopPersistentHUD::Instance();
    const auto shown = [&] { return bar.CashPos->GetBelow<engine::Label>()->Text(); };
    const std::string before = shown();
    // The money is credited at once, and without an effect the bar shows the new balance straight
    // away.
    DSystem::instance()->AddGameMoney(500, TradeFeature::SocialInteractive);
    const std::string after = shown();
    ASSERT_NE(before, after);
    bar.ShowCashEffect({100, 100}, 500, engine::Picture::Named("Icons/Loot/Cash"));
    // Starting the effect sets the display back by the 500 that are still on their way. Only the
    // text changes: once the effect is over, it must agree with the balance again.
    EXPECT_EQ(shown(), before);
    game.Run(3);
    EXPECT_EQ(shown(), after);
}

}  // namespace
}  // namespace Orvale
