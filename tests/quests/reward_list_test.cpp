/*
 * Pays out rewards through the reward list dialog, posts a question to the message popup and
 * drives the notifier dots, against a running game that the fixture has brought to the map with
 * 1000 payMoney. The dialog, the player's data and the view manager are reached through shared
 * instances, so the effect of a call is read back from another object than the one called. Lists
 * wait their turn: a Hide ends the list in front and lets the next one come. Where a popup needs
 * time to open or close, the test runs the game in between.
 */
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "meta/boxes/owed_prizes.h"
#include "tests/support/real_game.h"
#include "ui/actions/shop_actions.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/unused/notifier_manager.h"

namespace Orvale::test {
namespace {

struct RewardList : testing::Test {
    RealGame game{"mission11", R"({"payMoney": "1000"})"};
    RewardList() { game.GoToMap(); }
};

// The player must not own the gun at the start, because the last expectation depends on when it is
// his. The first list brings 7 payMoney, so 1000 becomes 1007, while skin 1 of the gun is still
// not owned after it.
TEST_F(RewardList, GrantsOnceSavesAndASecondListWaits) {
    using enum GiftRewardType;
    const auto box = DMessageBoxRewardList::instance();
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName("MGL");
    ASSERT_FALSE(DSystem::instance()->CheckHaveGun(gun->idItem));
    std::string completed;
    box->Show("First", "",
              {{PayMoney, 7, 0, ""},
               {GunSkin, 1, 0, gun->picName},
               {GunSkin, 2, 1, gun->picName},
               {GameMoney, 5, 0, ""},
               {HijackTicket, 1, 0, ""}});
    // The callback goes to the list shown last, so it has to be set after its own Show and before
    // the next one. The second assignment does not replace the first: "1" is still what the first
    // Hide adds.
    box->OnCompleteClaim = [&] { completed += "1"; };
    box->Show("Second", "", {{GunSkin, 1, 0, gun->picName}});
    box->OnCompleteClaim = [&] { completed += "2"; };
    box->Hide();
    EXPECT_EQ(completed, "1");
    EXPECT_EQ(DSystem::instance()->payMoney(), 1007);
    EXPECT_FALSE(DSystem::instance()->isOwnedGunSkin(gun->picName, 1));
    // One Hide is enough for the second list. The other finds nothing left to complete, or the
    // text would be longer than "12".
    box->Hide();
    box->Hide();
    EXPECT_EQ(completed, "12");
    // Starting again from the last flush reads the balance from what was saved, not from memory.
    // It is 50 more than the 1007 seen after the first list.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->payMoney(), 1057);  // he had the gun by then
}

// A list with three boxes hands them to OwedPrizes and opens them one by one, and its callback
// waits for the last.
TEST_F(RewardList, BoxesAreOwedUntilTheyOpenOneAfterAnother) {
    const auto box = DMessageBoxRewardList::instance();
    bool isComplete = false;
    box->Show("Boxes", "", {{GiftRewardType::Box, 3, 1, ""}});
    box->OnCompleteClaim = [&] { isComplete = true; };
    box->Hide();
    // The decrement runs before the body, so the body sees 2, 1 and 0: the box now open no longer
    // counts as owed. With none owed the list is still not complete, as the third box is open
    // until BackInner closes it.
    for (std::size_t owed = 3; owed-- > 0;) {
        game.Run(1);
        EXPECT_EQ(OwedPrizes::All().size(), owed);
        EXPECT_FALSE(isComplete);
        GUIManager::instance()->BackInner(ViewLayerType::Topmost);
    }
    // The callback comes while the game runs on after the last box has closed, so it needs this
    // second.
    game.Run(1);
    EXPECT_TRUE(isComplete);
}

struct PostedMessage : RewardList {};

// The No action adds 10 and the Yes action adds 1, so the final 11 proves that each ran exactly
// once. Only HideOnYesAction is set, which is why the popup is still the current view after No.
TEST_F(PostedMessage, OpensThePopupWhichClosesOnlyWhenItsRecordSaysSo) {
    int answers = 0;
    const MessageBoxPopupData question{.OpenType = MessageBoxOpen::ShowPrice,
                                       .YesAction = [&] { ++answers; },
                                       .NoAction = [&] { answers += 10; },
                                       .HideOnYesAction = true};
    GameDirector::Events().HandleEvent(MessageBoxPopupOpenEvent{question});
    game.Run(0.5f);
    const auto popup = engine::FindFirst<MessageBoxPopup>();
    ASSERT_TRUE(popup);
    popup->OnBtnNo();
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Popup_MessageBoxView>());
    // The handle takes a star's index from zero, so index 2 lights three stars.
    popup->RateStarBoxHandle(2);
    EXPECT_EQ(popup->CountHilightStar(), 3);
    popup->OnBtnYes();
    // The popup may be gone after the first Yes, so the reference is tested again. If it still
    // stands while closing, a second Yes must not count.
    if (popup) popup->OnBtnYes();
    game.Run(0.5f);
    EXPECT_EQ(answers, 11);
    EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Popup_MessageBoxView>());
}

struct PlaceNotifier : RewardList {};

TEST_F(PlaceNotifier, ADotFollowsTheChecksOfItsPlaceAndAStoredValueComesFirst) {
    const auto holder = game.Spawn<NotifierHolder>("Prefab/UI/Unused/NotifierHolder");
    // Both checks are for the same item but differ in place and value: the one for GunTab leaves
    // the holder dark, the one for GunIcon lights it. A change of equipment then puts it out.
    NotifierManager::CheckNoti(ENotifierPlace::GunTab, "AK47", "0");
    EXPECT_FALSE(holder->IsShow);
    NotifierManager::CheckNoti(ENotifierPlace::GunIcon, "AK47", "");
    EXPECT_TRUE(holder->IsShow);
    NotifierManager::EquipedItemsChange();
    EXPECT_FALSE(holder->IsShow);

    // Two separate objects share what is stored under the preference key. The second one has no
    // entry for the item yet, so the first Init returns true and the next false, but the value
    // that the first object stored decides whether a dot shows, not the one passed here.
    NotifierPlace before, after;
    before.UpdateData("AK47", "1");
    EXPECT_TRUE(after.InitDataIfNotExist("AK47", ""));
    EXPECT_FALSE(after.InitDataIfNotExist("AK47", ""));
    EXPECT_FALSE(after.IfShowNoti());
    EXPECT_EQ(after._itemsData[0].pref, "noti|pref|GunIcon|AK47");
}

}  // namespace
}  // namespace Orvale::test
