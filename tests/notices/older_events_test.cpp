// The rules of the older events, which nothing opens.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "config/config_manager.h"
#include "config/tables/cards/config_spin.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/data/resources.h"
#include "engine/data/wall_clock.h"
#include "engine/input/screen.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "game/records/skin_data.h"
#include "game/user_data.h"
#include "tests/config/table_rows.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/liveops/battle_pass_screens.h"
#include "unused/liveops/boss_challenge_event_v2.h"
#include "unused/liveops/gui_challenge_event.h"
#include "unused/liveops/item_exchange/event_controller.h"
#include "unused/liveops/mystery_event.h"
#include "unused/liveops/older_event_controllers.h"
#include "unused/liveops/raid_boss/battle_stat.h"
#include "unused/liveops/raid_boss/raidboss_selection.h"
#include "unused/liveops/trial_event_survey.h"
#include "unused/ui/host/manual_scale.h"
#include "unused/ui/host/shape_layout.h"

namespace Orvale::test {
namespace {

struct OlderEvents : OnMap {};

// Loads three rewards through the table's own text loader, so the columns are parsed as in the
// game. Reward 2 carries 2 in availableAfterTurn and must wait until two others are won. The table
// is returned so that filling and reading fit in one expression.
ConfigMysteryReward& Board(ConfigMysteryReward& table) {
    table.LoadFromString(TableText<ConfigMysteryRewardRecord>(
        "id slotId picName type price num weight typeWeight rarity availableAfterTurn",
        {"0 0 Icon_Gold3 1 0 5 1 1 sr 0", "1 1 Icon_Money2 0 50 9 1 1 r 0",
         "2 2 Icon_Gold0 1 100 7 1 1 sr 2"}));
    return table;
}

TEST_F(OlderEvents, TheMysteryBoardPaysEachRewardOnce) {
    ConfigMysteryReward table;
    Fill<ConfigSpinRecord>(ConfigManager::instance()->ConfigSpin, "id extend",
                           {"0 mission:0", "1 mission:5", "2 mission:999"});
    const auto event = Make<MysteryEvent>();
    int changes = 0;
    MysteryEventController::instance()->ChangeSpinAction.Add([&] { ++changes; });
    // Values in braces are evaluated from left to right, so Board fills the table before end() is
    // read. The other order could pair iterators from before and after the loading.
    event->SetBoard({Board(table).records.begin(), table.records.end()});
    event->ShowEvent(), event->ShowEvent();
    EXPECT_EQ(changes, 1) << "there is a second spin, which is new once";
    const auto cells = event->Object().GetAllBelow<MysteryRewardItem>();
    // Selecting a second cell must take the highlight from the first, so just cell 2 is lit in the
    // end.
    cells[0]->Select(), cells[2]->Select();
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(engine::FindNearestBelow(cells[i]->Object(), "Highlight")->IsActiveSelf(), i == 2);
    std::set<int> won;
    // The price goes up with each reward taken from the board: the first is free, then 50, then
    // 100.
    for (const char* price : {"0", "50", "100"}) {
        EXPECT_EQ(event->GetPrice(), price);
        // Even the free spin waits for the payment flag, so this first call must not start the
        // wheel.
        event->DoPurchase();
        game.Run(0.2f);
        EXPECT_FALSE(event->IsSpinning()) << "nobody has paid";
        // This flag tells the event that the price has been paid. It is cleared after the spin, or
        // the next round would begin as paid.
        DSystem::instance()->isSpentGoldSuccess = true;
        // The draw is random, so 50 tries are made to catch reward 2 coming too early. Once two
        // rewards are won the loop is skipped, as 2 is then the one that remains.
        for (int roll = 0; roll < 50 && won.size() < 2; ++roll)
            EXPECT_NE(event->GenerateRewardID(), 2) << "too early";
        event->DoPurchase();
        game.RunUntil([&] { return !event->IsSpinning(); }, "the spin's end", 10);
        DSystem::instance()->isSpentGoldSuccess = false;
        const auto& received = MysteryEventController::instance()->CurSpinData().ReceivedMysteryRewards;
        // Inserting reports false for an id already in the set, which is how a reward paid twice
        // would show.
        EXPECT_TRUE(won.insert(received.back()).second);
    }
    // With the board empty there is no price and no reward to draw, which is told by an empty text
    // and -1. The three rewards together count as one finished spin.
    EXPECT_EQ(event->GetPrice(), "");
    EXPECT_EQ(event->GenerateRewardID(), -1);
    EXPECT_EQ(MysteryEventController::instance()->CurSpinData().SpinCount, 1);

    auto& user = *DSystem::instance()->userData;
    // An empty record makes the parts start from zero, so the 3 found below comes from the reward
    // alone.
    user.GunSkinData()["Crossbow 001"] = {};
    // Type 12 adds its number to the parts of the skin. Type 20 sets a tier and must not lower it:
    // after 4, a reward of 2 leaves it at 4.
    for (const auto& [type, num] : {std::pair(12, 3), {20, 4}, {20, 2}}) {
        ConfigMysteryRewardRecord reward;
        reward.type = type;
        reward.num = num;
        event->AddReward(reward);
    }
    EXPECT_EQ(user.GunSkinData()["Crossbow 001"].GetPart(0), 3);
    EXPECT_EQ(user.battlePassTier, 4);
}

TEST_F(OlderEvents, TheLimitedRewardSellsOverDays) {
    const engine::DateTime start = engine::WallClock::Now();
    const auto event = Make<MysteryEvent>();
    // The stock depends on the time since the start and not on how often the screen is opened. It
    // is full at hour 0 and down to 4,126 after 30 hours, and the number shown last is stored as
    // well.
    for (const auto& [hours, left] : {std::pair(0, 10'000), {30, 4'126}}) {
        engine::WallClock::Set(start + engine::TimeSpan::FromHours(hours));
        event->Test_KillTrakData(start);
        EXPECT_EQ(event->Stock().atOpening, left);
        EXPECT_EQ(MysteryEvent::KillTrakLastShownCount.Get(), left);
    }
    // While the screen is open the number also falls by itself, so after five seconds the opening
    // value is no longer to be seen.
    game.Run(5);
    EXPECT_GT(event->Stock().counted, 0) << "it sells while he watches";
    EXPECT_TRUE(Shows(event->Object(), " left") && !Shows(event->Object(), "4,126"));
    // Long after the start the stock is used up, and the whole holder is hidden instead of showing
    // a zero.
    engine::WallClock::Set(start + engine::TimeSpan::FromDays(30));
    event->Test_KillTrakData(start);
    EXPECT_FALSE(engine::FindNearestBelow(event->Object(), "_killTrakHolder")->IsActiveSelf()) << "sold out";
}

TEST_F(OlderEvents, ItemsAreExchangedOnce) {
    // A plain JSON string means that there is no event and gives an inactive record. An object
    // without its fields is an error and throws.
    EXPECT_FALSE(EventData("\"noevent\"").isActive);
    EXPECT_ANY_THROW(EventData("{}"));
    const EventData parsed(
        R"({"requirelist": [{"eventitemid": "egg", "eventitemamout": "10", "rewarditemid": "0",
        "rewarditemamout": "3"}, {"eventitemid": "egg", "eventitemamout": "20", "rewarditemid": "0", "rewarditemamout": "9"}],
        "mapicon": "a", "eventitemicon": "b", "startdate": "2025/03/01", "enddateitemdropping": "2025/03/10",
        "enddateexchangingitem": "2025/03/12", "droppingrate": "100"})");
    ASSERT_TRUE(parsed.isActive);
    // Both rows ask for the same item, so the second gets a letter added to its id. Without it the
    // two exchanges could not be told apart.
    EXPECT_EQ(parsed.requireList[1].vitualIDEventItem, "eggB");
    // At a dropping rate of 100 no draw may fail, and 15 draws make a chance success unlikely.
    for (int i = 0; i < 15; ++i) EXPECT_TRUE(parsed.DropEventItem());

    const auto screen = Make<EventController>();
    screen->SetData(std::make_shared<EventData>(parsed));
    screen->ShowEvent();
    const auto egg = GUIManager::instance()->GetSpriteRGBA("Icon_Gold5");
    screen->SetIconEvent(egg);
    EXPECT_EQ(std::ranges::count_if(screen->Object().GetAllBelow<engine::Image>(),
                                    [&](const auto& image) { return image->ShownPicture() == egg; }),
              3)
        << "on the screen and on each row";
    const std::int64_t gold = DSystem::instance()->payMoney();
    // The buttons of both rows are clicked twice over, yet the gold rises by 3, the first row's
    // reward. Paying that row again would give 6, and the second row would add 9.
    for (int tap = 0; tap < 2; ++tap)
        for (const auto& row : screen->Object().GetAllBelow<EventItemController>())
            for (const auto& button : row->Object().GetAllBelow<engine::Button>()) button->Click();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 3);
    EXPECT_TRUE(screen->eventDialog->IsActive());
    screen->eventDialog->Hide();
    // The dialog is given half a second to go before it is checked.
    game.Run(0.5f);
    EXPECT_FALSE(screen->eventDialog->IsActive());
}

TEST_F(OlderEvents, AWonChallengeShowsWhatItBrought) {
    const auto host = game.Add<GuiChallengeEventController>();
    // The name has to be set before Init, which makes the screen that is used on the next line.
    host->PrefabName = "Unused/GuiChallengeEvent";
    host->Init();
    GuiChallengeEvent& screen = *host->guiChallengeEvent;
    const WeaponSkinRecord* const skin =
        ConfigManager::instance()->configItemSkin()->GetSkinRecord("AK47", 1);
    // Show reads the skin being played for and the result of the battle, so both are set
    // beforehand.
    ChallengeSkin::Current = skin;
    DSystem::instance()->isWin = true;
    host->Show({});
    game.Run(0.1f);
    EXPECT_TRUE(Shows(screen.Object(), "+0"));
    // The first exit puts away the won skin and its "+0" line. A later exit, with no skin at hand,
    // closes the screen.
    screen.OnBtnExitClick();
    EXPECT_FALSE(*ChallengeSkin::Current || Shows(screen.Object(), "+0"));
    // Index 3 is the first that moves the row, by the same -544 that ListPlace gives in the table
    // test at the end.
    GuiChallengeEvent::CurrentIndex = 3;
    screen.SetSkins({skin, skin, skin, skin});
    EXPECT_EQ(engine::FindNearestBelow(screen.Object(), "SkinRow")->LocalPosition().x, -544);
    screen.OnBtnExitClick();
    EXPECT_FALSE(screen.IsActive());
    host->Show({});
    EXPECT_TRUE(screen.IsActive());

    const auto token = Make<BattlePassX2Token>();
    token->Hide();
    token->Show();
    EXPECT_TRUE(token->IsActive());
}

TEST_F(OlderEvents, OneAnswerStaysChosen) {
    const auto question = Make<TrialEventSurvey>()->Object().GetBelow<UIQuestion>(true);
    game.Run(0.1f);
    const auto options = question->Object().GetAllBelow<engine::Toggle>(true);
    // Answers count from 1, so option 2 gives 3. Tapping it twice must leave it chosen, where a
    // plain toggle would switch off.
    for (const int tapped : {0, 2, 2}) {
        options[tapped]->OnClick({});
        EXPECT_EQ(question->Answer(), tapped + 1);
    }
}

TEST_F(OlderEvents, OnlyALongSwipeCounts) {
    // The touch area calls OnPress with true on pressing and false on release, and the popup
    // judges the swipe by the way between the two. The high canvas order keeps other screens from
    // taking the touch.
    const auto popup = game.FromJson(R"({"Canvas": {"order": 900}, "BattlePassPopupSuccess": {},
        "DragItem": {"OnDragLeft": "ReceiveRewards"}, "children": [{"Box": {"anchor": "Fill"}, "TouchArea": {
        "press": {"call": "OnPress", "with": true}, "release": {"call": "OnPress", "with": false}}}]})");
    // A drag to the right and one of 0.005 to the left leave the popup open; the long one to the
    // left closes it. That one has to come last, as nothing is left to drag afterwards.
    for (const auto& [to, isOpen] : {std::pair("0.8", true), {"0.495", true}, {"0.2", false}}) {
        game.Play(std::string("drag 0.5 0.5 ") + to + " 0.5 0.2\nwait 0.1 seconds");
        EXPECT_EQ(popup->IsActive(), isOpen) << to;
    }
}

TEST_F(OlderEvents, AListSlidesUntilItIsDragged) {
    // The content is twice as wide as the list, 800 against 400, so there is room to slide.
    const auto canvas = game.FromJson(R"({"Canvas": {"order": 900}, "children": [
        {"name": "List", "Box": {"size": [400, 100]}, "ScrollView": {"sideways": true, "upDown": false},
         "TweenScrollView": {"scrollview": "."},
         "children": [{"name": "Content", "Box": {"anchor": "Left", "size": [800, 100]}}]}]})");
    const auto list = canvas->GetBelow<TweenScrollView>();
    game.Run(0.1f);
    list->StartScroll(100, 0, -300, 200);
    // One call slides the content out to -300 and then back to 0. The tolerance of 20 allows for a
    // slide that hasn't quite settled.
    for (const float place : {-300, 0}) {
        game.Run(2);
        EXPECT_NEAR(list->Find("Content")->Get<engine::Box>()->Offset().x, place, 20);
    }
    // A finger on the list takes over, and the slide must stop or it would pull against the
    // player.
    game.Play("drag 0.5 0.5 0.4 0.5 0.2");
    EXPECT_FALSE(list->IsSliding());
}

TEST_F(OlderEvents, ATappedBossIsFramed) {
    const auto view = Make<RaidbossSelectBossUI>();
    // The cells are collected after PreRender, so that they are the ones the tap will act on.
    view->PreRender();
    const auto cells = view->Object().GetAllBelow<BossSelectionItemCtrl>();
    view->OnClickItemShop(2);
    EXPECT_TRUE(cells[2]->Find("spriteOverSelect"));
}

TEST_F(OlderEvents, TheRaidsFieldKeepsTheTypedName) {
    const auto field = Make<PlayerNameUI>();
    // The second name is twelve characters long with its space. Both must be accepted and stored
    // unchanged.
    for (const char* name : {"Robin", "Twelve chars"}) {
        field->input->SetText(name);
        EXPECT_TRUE(field->CheckName());
        EXPECT_EQ(DSystem::instance()->userData->playerName, name);
    }
}

TEST_F(OlderEvents, EachScreenHasALayoutForEachShape) {
    GuiManager::instance()->manualScale();
    // The sizes run from 4:3 over 16:10 and 16:9 to a long phone of about 2.17:1. The scale is
    // measured again after each change, since a layout is chosen for the shape of the screen.
    for (const engine::Vec2 size : {engine::Vec2{1024, 768}, {1280, 800}, {1920, 1080}, {2436, 1125}}) {
        engine::Screen::SetSize(size);
        GuiManager::instance()->Get<ManualScale>()->Measure();
        for (const auto& file :
             std::filesystem::directory_iterator(engine::Resources::Folder() + "/Prefab/UI/Unused")) {
            std::ifstream text(file.path());
            // Reading through stream buffer iterators keeps the whole text with its spaces.
            // Screens whose text doesn't mention ShapeLayout are passed over, as there would be
            // nothing to apply.
            const std::string json(std::istreambuf_iterator<char>(text), {});
            if (json.find("ShapeLayout") == json.npos) continue;
            const std::string name = file.path().stem();
            const auto screen = game.Spawn("Prefab/UI/Unused/" + name);
            EXPECT_NO_THROW(screen->Get<ShapeLayout>()->Apply()) << name;
            // One known place is checked at 4:3, because a layout that did nothing would pass the
            // check for exceptions too.
            if (name == "GuiPayment" && size.x == 1024) {
                EXPECT_EQ(screen->Find("BigBank_TagGroup")->LocalPosition().x, 422);
            }
            // Each screen is removed at once, so that they don't pile up over four rounds through
            // the folder.
            screen->DestroyNow();
        }
    }
}

TEST(OlderEvent, RulesInTables) {
    using Boss = BossChallengeNewUserEventController;
    // Tiers 1 and 6 share a value and 7 begins a lower one. Tier 99 gets the same 3 as tier 12, so
    // a tier far up is still answered.
    for (const auto& [tier, value] : {std::pair(1, 6), {6, 6}, {7, 4}, {12, 3}, {99, 3}})
        EXPECT_EQ(Boss::GetCoefficient(tier, false), value) << tier;
    EXPECT_EQ(Boss::GetCoefficient(3, true), 7);
    // This overload takes its two flags first and the tier last, the reverse of the one above.
    EXPECT_EQ(Boss::GetCoefficient(true, true, 3), 5);

    EXPECT_EQ(BossChallengeEventV2::HeightOfIndex(2), 0);
    EXPECT_EQ(BossChallengeEventV2::HeightOfIndex(10), 672);
    // The order is part of the answer: 2 comes after 5, not before 3.
    EXPECT_EQ(BossChallengeEventV2::IndexesAt(200, 6), (std::vector{3, 4, 5, 2}));

    EXPECT_EQ(GuiChallengeEvent::ListPlace(2, false), 0);
    EXPECT_EQ(GuiChallengeEvent::ListPlace(3, false), -544);
    // With the flag set the list already moves at index 2, where it otherwise stays at 0.
    EXPECT_EQ(GuiChallengeEvent::ListPlace(2, true), -317);
}

}  // namespace
}  // namespace Orvale::test
