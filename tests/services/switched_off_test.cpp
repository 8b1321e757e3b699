// What no screen of the game shows: ads inside screens, a newer settings screen, and older widgets.
#include <gmock/gmock.h>

#include "engine/services/native_ads.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/ads/native_ads_display_object.h"
#include "services/ads/native_ads_placement_controller.h"
#include "tests/support/on_map.h"
#include "unused/services/friend_list.h"
#include "unused/services/older_widgets.h"
#include "unused/services/support_widgets.h"
#include "unused/ui/screens/settings/custom_buttons_mini_view.h"
#include "unused/ui/screens/settings/setting_view.h"

namespace Orvale::test {
namespace {

// The parts of a slot that the tests look at. "." points at the object itself, whose CanvasGroup
// makes it invisible, and "Shop" has to match the name of the placement given to the manager
// below. The five images stand for a rating from 0 to 5.
constexpr auto kSlot =
    R"({"Canvas": {}, "CanvasGroup": {}, "NativeAdsDisplayObject": {"_placementName": "Shop", "_canvasGroup": "."},
    "children": [
        {"name": "_adTitle", "Label": {}}, {"name": "_adCallToActionButtonGO", "Button": {}},
        {"name": "_adStars", "children": [{"Image": {}}, {"Image": {}}, {"Image": {}}, {"Image": {}}, {"Image": {}}]}]})";

// Adds nothing to OnMap; it gives these tests a suite name of their own.
struct OlderServices : OnMap {};

}  // namespace

// The slot needs several things in turn: native ads switched on, an initialized manager, an
// enabled placement and at last an ad. Each stage is checked before the next is added.
TEST_F(OlderServices, SlotsStayEmptyUnlessNativeAdsAreSwitchedOn) {
    NativeAdsManager& manager = *NativeAdsManager::Instance;
    manager.Init();
    game.Run(0.5f);
    const auto off = game.FromJson(kSlot)->Get<NativeAdsDisplayObject>();
    game.Run(0.5f);
    EXPECT_TRUE(off->IsInvisible());

    NativeAdsManager::HasNativeAds = true;
    // The first Init ran while the switch was off, so it has to be repeated.
    manager.Init();
    game.Run(0.5f);
    EXPECT_TRUE(manager.IsInitialized);
    manager._isUnlocked = manager._passFirstLoading = true;
    // Two switches, one for everything and one for the placement by its name.
    manager.RemoteConfigs = {{"Enable", true}, {"Enable.Shop", true}};
    manager._placementDatas = {{.Name = "Shop", .AdUnitId = "unit"}};
    // Comes after the switches and the data and before the slot is made, so that the slot finds
    // its placement.
    manager.InitNativeAdsPlacement();
    game.Run(0.1f);
    const auto slot = game.FromJson(kSlot)->Get<NativeAdsDisplayObject>();
    game.Run(0.5f);
    EXPECT_TRUE(slot->IsInvisible()) << "there is no ad yet";

    engine::NativeAds& service = engine::NativeAds::Current();
    // Nobody tells the slot about the ad. It finds it by asking again within the two seconds that
    // follow.
    service.ad = std::make_shared<engine::NativeAd>();
    service.ad->title = "Forty characters are more than the slot has";
    service.ad->stars = 3.5;
    game.Run(2);
    ASSERT_FALSE(slot->IsInvisible()) << "it was tried again";
    EXPECT_TRUE(Shows(slot->Object(), "Forty characters are more..."));
    const auto stars = slot->Object().Find("_adStars")->Children();
    // Each star shows the rating less the stars before it, held between 0 and 1. At 3.5 the fourth
    // gets 3.5 - 3 = 0.5, and the fifth would get -0.5, so 0.
    const float amounts[] = {1, 1, 1, 0.5f, 0};
    for (std::size_t i = 0; i < stars.size(); ++i)
        EXPECT_EQ(stars[i]->Get<engine::Image>()->Amount(), amounts[i]) << i;

    service.ad->title = "Another";
    // Just over a minute, after which a visible slot takes the ad anew.
    game.Run(61);
    EXPECT_TRUE(Shows(slot->Object(), "Another")) << "a minute later";
    manager.RemoteConfigs["Enable"] = false;
    // Changing the map of values tells nobody; this event does. The slot must vanish during the
    // call, since no frame runs before the check.
    manager.ControllerOf("Shop")->HandleEvent(NativeAdsEvent::FetchRemoteConfigs);
    EXPECT_TRUE(slot->IsInvisible());
}

// The clicks work on a copy. Accepting writes it to the player's data, and cancelling drops it.
TEST_F(OlderServices, SettingsAreTakenOverWhenThePlayerAccepts) {
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const bool hadRedBlood = user.isRedBlood;
    const auto view = Make<SettingView>();
    view->Show();
    view->OnBloodClick();
    view->OnNotificationClick();
    // Read before the click, since the check needs the old value: the types go round in threes, so
    // 2 is followed by 0.
    const int damage = user.showDamageType;
    view->OnDamageClick();
    EXPECT_EQ(user.isRedBlood, hadRedBlood) << "it is only a copy";
    view->OnAcceptClick();
    EXPECT_EQ(user.isRedBlood, !hadRedBlood);
    EXPECT_FALSE(user.isUseNotification);
    EXPECT_EQ(user.showDamageType, (damage + 1) % 3);
    // Shown again, the view must start from the accepted settings, and the cancelled click must
    // leave no trace in them.
    view->Show();
    view->OnBloodClick();
    view->OnCancelClick();
    EXPECT_EQ(user.isRedBlood, !hadRedBlood);
}

TEST_F(OlderServices, AMiniatureScalesTheControls) {
    const auto mini = game.FromJson(R"({"Canvas": {}, "CustomButtonsMiniView": {}, "children": [
        {"name": "MyRect", "size": [960, 540], "Image": {}, "children": [
            {"name": "AimArea", "anchor": "Fill"},
            {"name": "FireArea", "anchor": "Fill", "children": [
                {"name": "BtnFire", "size": 99}, {"name": "BtnReload", "size": 99}, {"name": "BtnChangeGun", "size": 99},
                {"name": "BtnAimDownSights", "size": 99}, {"name": "BtnAim", "size": 99}]}]}]})")
                          ->Get<CustomButtonsMiniView>();
    // A copy, so the player's own layout stays as it is.
    ButtonLayout::Data layout = DSystem::instance()->userData->CBDCurrent;
    layout.BtnFirePos = {400, 200};
    mini->SetData(layout);
    // The rectangle of 960 by 540 shows the controls at half their size, so (400, 200) becomes
    // (200, 100).
    EXPECT_EQ(mini->BtnFire->Offset(), (engine::Vec2{200, 100}));
}

TEST_F(OlderServices, ADraggedBoxStaysInItsParent) {
    const auto drag = game.FromJson(R"({"Canvas": {}, "children": [
        {"name": "Room", "size": [400, 300], "children": [
            {"size": [100, 100], "TouchArea": {}, "DragAssist": {"Root": ".", "MyParent": "..", "handle": "."}}]}]})")
                          ->GetBelow<DragAssist>();
    game.Run(0.1f);
    engine::Touch touch;
    touch.moved = {90, -1000};
    drag->OnDrag(touch);
    // A box of 100 in a room of 400 by 300 can move (400 - 100) / 2 = 150 sideways and (300 - 100)
    // / 2 = 100 up or down. So 90 passes as it is, and -1000 stops at -100.
    EXPECT_EQ(drag->Root->Offset(), (engine::Vec2{90, -100}));
}

TEST(FriendLists, KeepIdsAsTexts) {
    FBUserList list;
    EXPECT_EQ(list.ToDBString(), "");
    list.AddFriend({.fbId = "a"});
    // The answer is the number of friends after adding.
    EXPECT_EQ(list.AddFriend({.fbId = "b"}), 2);
    // Here each id is followed by a semicolon, the last one too, while the invited list below puts
    // it only between ids.
    EXPECT_EQ(list.ToDBString(), "a;b;");
    EXPECT_TRUE(list.RemoveFriend("a"));
    EXPECT_FALSE(list.RemoveFriend("a"));
    FacebookFriendList friends;
    friends.AddFriendIdToInvitedList(std::string("312"));
    friends.AddFriendIdToInvitedList(std::vector<std::string>{"4", "5"});
    EXPECT_EQ(friends.strInvitedList, "312;4;5");
    EXPECT_TRUE(friends.IsIdAvailableInInvitedList("12"));
}

}  // namespace Orvale::test
