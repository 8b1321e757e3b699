/*
 * Drives the message box through its real layouts and checks what the player sees and which action
 * answers. A test posts an event, lets the game run until the popup stands, and then works on that
 * same popup, often calling its Show methods again to replace the content. This reuse matters,
 * since texts, items and actions of an earlier message must not leak into the next. Buttons are
 * tapped by name or called directly, and small counters and strings in the test record the
 * answers. The last tests cover reward cells, which are spawned alone without a popup.
 */
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "meta/mail/mail_box_item_reward.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/actions/shop_actions.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_item.h"

namespace Orvale::test {
namespace {

struct PostedMessage : OnMap {
    // Goes through the event and not through Show, so the listener that opens the popup is tested
    // too. The half second lets the popup open before it is searched for.
    engine::Ref<MessageBoxPopup> Post(const MessageBoxPopupData& message) {
        GameDirector::Events().HandleEvent(MessageBoxPopupOpenEvent{message});
        game.Run(0.5f);
        return engine::FindFirst<MessageBoxPopup>();
    }
    static bool IsOpen() { return GUIManager::instance()->IsCurrentView<Popup_MessageBoxView>(); }
    // Serves as a test of visibility: the callers expect a hidden icon or hand to count as absent.
    static bool IsOn(const MessageBoxPopup& popup, std::string_view name) {
        return std::ranges::any_of(popup.Object().GetAllBelow<engine::Widget>(),
                                   [&](const auto& widget) { return widget->Name() == name; });
    }
};

TEST_F(PostedMessage, OpensThePopupWhichClosesOnlyWhenItsRecordSaysSo) {
    // Yes adds 1 and No adds 10, so a total of 11 proves that each answered exactly once; a
    // doubled Yes would give 12.
    int answers = 0;
    const auto popup = Post({.OpenType = MessageBoxOpen::ShowPrice,
                             .YesAction = [&] { ++answers; },
                             .NoAction = [&] { answers += 10; },
                             .HideOnYesAction = true,
                             .price = 1200,
                             .priceType = PriceType::PriceTypeGame});
    EXPECT_TRUE(IsOn(*popup, "iconGameMoney_Simple") && !IsOn(*popup, "iconPayMoney_Simple"));
    EXPECT_TRUE(Shows(popup->Object(), "YES") && Shows(popup->Object(), "1,200"));
    // The record asks for hiding on Yes and says nothing of No, so No runs its action and leaves
    // the popup open.
    game.Play("tap No");
    EXPECT_TRUE(IsOpen());
    popup->OnBtnYes();
    // A second Yes while the popup closes must not answer again. The reference is tested first
    // because the popup may be gone by now.
    if (popup) popup->OnBtnYes();
    game.Run(0.5f);
    EXPECT_EQ(answers, 11);
    EXPECT_FALSE(IsOpen());
}

TEST_F(PostedMessage, EachLayoutShowsItsCaptionAndItsButtonsAnswer) {
    using enum DMessageType;
    // One empty message opens the popup, and the loop then lays it out anew for each type.
    const auto popup = Post({});
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName("MGL");
    // The letters stand in the order in which the buttons are found below the popup, not in the
    // order a player would read them. ExitGame has its Yes first, hence "yn", and Blank has no
    // button that answers.
    const std::pair<DMessageType, std::string> cases[] = {{Information, "y"},
                                                          {Question, "ny"},
                                                          {OKBtnOnly, "y"},
                                                          {Blank, ""},
                                                          {QuestionBuyWithPrice, "ny"},
                                                          {ExitGame, "yn"},
                                                          {QuestionBuyWithPrice_Simple, "ny"},
                                                          {GetReward, "y"},
                                                          {GDPRQuestion, "ny"},
                                                          {GDPROKOnly, "y"},
                                                          {FinishQuest, "ny"},
                                                          {SpendGold, "ny"}};
    for (const auto& [type, expected] : cases) {
        std::string answers;
        popup->Show({.type = type,
                     .title = "Title",
                     .caption = "Some words",
                     .yes = [&] { answers += "y"; },
                     .no = [&] { answers += "n"; },
                     .priceQuestion = 25,
                     .idGun = gun->idItem,
                     .spriteNameItem = "MGL"});
        game.Run(0.5f);
        EXPECT_TRUE(Shows(popup->Object(), "Some words")) << engine::Index(type);
        // Clicking the buttons directly reaches each of them even after an earlier click has
        // started to hide the popup.
        for (const auto& button : popup->Object().GetAllBelow<engine::Button>()) button->Click();
        EXPECT_EQ(answers, expected) << engine::Index(type);
    }
    // Both actions are empty here, and Cancel must still close the popup without calling them.
    popup->ShowBuyGun("Title", "Some words", {}, {}, *gun);
    game.Play("tap Cancel\nwait 0.5 seconds");
    EXPECT_FALSE(IsOpen());
}

TEST_F(PostedMessage, ShowsAnItemFreeGoldAndRewards) {
    int thirds = 0;
    const auto popup =
        Post({.OpenType = MessageBoxOpen::Type2,
              .MsgType = DMessageType::Question,
              .Title = "Short of gold",
              .Caption = "First:Second",
              .TriAction = [&] { ++thirds; },
              .WarningText = "Careful",
              .ItemInfoShow = {true, "ItemGra", "Grenade", 3, "x", 40, PriceType::PriceTypePay, true, 1}});
    for (const char* words : {"First", "Second", "Grenade", "40", "Careful"})
        EXPECT_TRUE(Shows(popup->Object(), words)) << words;
    // The third action was given with the message, but its button has to be enabled before it can
    // be tapped.
    popup->EnableButtonFreeGold();
    game.Play("tap btnTri");
    EXPECT_EQ(thirds, 1);

    // Each of the next two layouts brings its own third action in place of the old one. One press
    // after each raises the count from 1 to 3; an action left over and called as well would
    // overshoot.
    popup->ShowFreeGold(
        DMessageType::Question, "", "", {}, {}, [&] { ++thirds; }, true, "");
    popup->OnBtnTri();
    popup->ShowGDPR(DMessageType::GDPRQuestion, "", "", {}, {}, [&] { ++thirds; });
    popup->OnBtnTri();
    EXPECT_EQ(thirds, 3);
    // No item has this name. There is nothing to check afterwards except that the popup goes on
    // working with a picture it can't find.
    popup->SetupGetReward("", "NoSuchGlove", false, "glove");
    game.Run(0.5f);

    popup->ShowCustom(DMessageType::Question, "", "", {}, {}, "Gladly", "Never");
    // The grenade came with the first message, so its absence shows that a new layout clears the
    // item.
    EXPECT_TRUE(Shows(popup->Object(), "Gladly") && !Shows(popup->Object(), "Grenade"));
    popup->ShowMultiRewards("", "Yours", {}, {}, "Take");
    popup->ActiveGiftContainer(true);
    popup->StartRoutine(popup->DelayUpdateAlpha());
    game.Run(0.1f);
    EXPECT_TRUE(Shows(popup->Object(), "Take") && !IsOn(*popup, "skinItem"));
}

TEST_F(PostedMessage, TheStarsBeckonUntilOneIsChosen) {
    const auto popup = Post(
        {.MsgType = DMessageType::CustomRateApp, .Title = "Rate us", .Caption = "Do you like the game?"});
    const auto isHandShown = [&] { return IsOn(*popup, "Hand"); };
    // Both waits are needed: the hand must go and come back by itself, which shows that the rounds
    // repeat while no star is chosen.
    game.RunUntil([&] { return !isHandShown(); }, "the end of a round", 2);
    game.RunUntil(isHandShown, "the next round", 1);
    EXPECT_EQ(popup->CountHilightStar(), 0);
    game.Play("tap starList5");
    EXPECT_TRUE(Shows(popup->Object(), "Thank you"));
    // Going down from five stars to three takes the thanks away again. The two seconds give the
    // hand time to return, which it must not do once a star is chosen.
    game.Play("tap starList3\nwait 2 seconds");
    EXPECT_FALSE(Shows(popup->Object(), "Thank you") || isHandShown());
    EXPECT_EQ(popup->CountHilightStar(), 3);
    EXPECT_TRUE(DSystem::instance()->isUserChooseRating);
}

struct RewardCells : OnMap {};

TEST_F(RewardCells, BoostedCashShowsTheRestFirst) {
    const auto cell = game.Spawn<RewardItem>("Prefab/UI/Result/PanelReward");
    // The boost of 300 is part of the 1500. The cell first shows 1500 - 300 = 1,200 and then
    // counts up to the whole sum.
    cell->ShowRewardCash(1500, 300, 1);
    game.Run(0.8f);
    EXPECT_TRUE(Shows(cell->Object(), "1,200"));
    game.Run(0.8f);
    EXPECT_TRUE(Shows(cell->Object(), "1,500"));
}

TEST_F(RewardCells, ALetterCountsFromTwo) {
    const auto cell = game.Spawn<MailBoxItemReward>("Prefab/UI/MailBoxItemReward");
    // A single item goes without a number, and from two on the amount is written.
    cell->SetReward({"gold", 1});
    EXPECT_FALSE(Shows(cell->Object(), "1"));
    cell->SetReward({"gold", 2});
    EXPECT_TRUE(Shows(cell->Object(), "2"));
}

}  // namespace
}  // namespace Orvale::test
