/*
 * Checks how notification dots are switched on, shared and cleared. A check names a place and an
 * item, and the holder of that place turns its dot on or off. Places keep records of their items,
 * ask their children as well, and save what was seen under a key, so a stored value outlives the
 * object that wrote it.
 */
#include <gtest/gtest.h>

#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "unused/ui/notifier/notifier_holder.h"

namespace Orvale::test {
namespace {

struct PlaceNotifier : OnMap {};

TEST_F(PlaceNotifier, ADotFollowsTheChecksOfItsPlaceAndAStoredValueComesFirst) {
    const auto holder = Make<NotifierHolder>();
    // This check is for another place, so the holder must ignore it.
    NotifierManager::CheckNoti(ENotifierPlace::GunTab, "AK47", "0");
    EXPECT_FALSE(holder->IsShow);
    NotifierManager::CheckNoti(ENotifierPlace::GunIcon, "AK47", "");
    EXPECT_TRUE(holder->IsShow);
    NotifierManager::EquipedItemsChange();
    EXPECT_FALSE(holder->IsShow);

    NotifierPlace before, after;
    before.UpdateData("AK47", "1");
    // The value "1" stored by the first object wins over the empty one given here, so no dot
    // shows. The second call finds the record and adds nothing.
    EXPECT_TRUE(after.InitDataIfNotExist("AK47", ""));
    EXPECT_FALSE(after.InitDataIfNotExist("AK47", ""));
    EXPECT_FALSE(after.IfShowNoti());
    EXPECT_EQ(after._itemsData[0].pref, "noti|pref|GunIcon|AK47");
}

TEST_F(PlaceNotifier, APlaceShowsForTheUnseenItemsOfItsChildren) {
    const auto manager = engine::SceneObject::Create("Notifier")->Add<NotifierManager>();
    EXPECT_FALSE(manager->GetPlaceName(ENotifierPlace::GunIcon));
    // The reference points into a vector owned by the manager, so no further place may be added
    // while it is in use.
    NotifierPlace& child = manager->NotifierPlaces.emplace_back()._childPlace.emplace_back();
    child.UpdateData("AK4710", "");
    const NotifierPlace& place = *manager->GetPlaceName(ENotifierPlace::GunIcon);
    // "AK4710" contains "AK47" but isn't equal to it, so just the looser search finds it.
    EXPECT_TRUE(place.IfShowNotiContain("AK47") && !place.IfShowNoti("AK47"));
    EXPECT_EQ(manager->GetDataByName(ENotifierPlace::GunIcon, "AK4710").pref, "");
    EXPECT_TRUE(child.RemoveExistData("AK4710"));
    EXPECT_FALSE(place.IfShowNoti());
}

TEST_F(PlaceNotifier, KeysNameTheGunAndItsSkin) {
    const auto holder = Make<NotifierHolder>();
    holder->SetNameSkin("AK47", -1);
    EXPECT_EQ(holder->_multiPlaceName, "AK4710=0");
    holder->IsInvi = true;
    holder->_notifierPlace = ENotifierPlace::GunUpgrade;
    NotifierManager::CheckUpgradeStatus();
    // An invisible holder still knows that it should show, but its dot stays off.
    EXPECT_TRUE(holder->IsShow && !holder->_notiGo->IsActiveSelf());
    EXPECT_FALSE(NotifierManager::GetNOTOwnSkin().empty());
}

}  // namespace
}  // namespace Orvale::test
