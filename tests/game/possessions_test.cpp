/*
 * Checks what the player owns: money, tokens, guns, skins, missions, bullets, armour and event
 * boxes. Each test changes them through DSystem and then looks at the answers of DSystem or
 * straight into its UserData. Some set fields of UserData by hand first, to reach states that
 * normal play would take long to produce. A RealGame of its own gives every test a fresh start.
 */
#include <gmock/gmock.h>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/services/analytics.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "terms/trade_feature.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using testing::ElementsAre;

namespace {

// The order of the members matters: game has to exist before the two references are bound to the
// DSystem instance and its user data.
class Possessions : public testing::Test {
protected:
    static constexpr std::int64_t kLargest = std::numeric_limits<std::int64_t>::max();

    test::RealGame game;
    DSystem& system = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *system.userData;
};

}  // namespace

TEST_F(Possessions, ASpendNeedsTheMoney) {
    game.GoToMap();
    std::vector<bool> answers;
    const auto spend = [&](std::int64_t cash) {
        system.AddGameMoney(-cash, TradeFeature::BuyGun, false,
                            [&](bool spent) { answers.push_back(spent); });
    };
    // One more than the 45000 at hand is refused as a whole: the balance stays, the callback gets
    // false, and the shop is set to its cash page.
    spend(45001);
    EXPECT_EQ(system.gameMoney(), 45000);
    EXPECT_EQ(system.select_ShopBankType, ShopBankCategoryType::CASH);
    spend(45000);
    // Spending -7 is a gain of 7. The callback doesn't run for it, which is why only two answers
    // are expected.
    spend(-7);
    EXPECT_THAT(answers, ElementsAre(false, true));
    EXPECT_EQ(system.gameMoney(), 7);
    EXPECT_EQ(user.totalCashSpend, 45000);
    EXPECT_EQ(user.totalCashEarn, 7);

    system.AddPayMoney(-1, TradeFeature::BuyGun);
    EXPECT_FALSE(system.isSpentGoldSuccess);
    EXPECT_EQ(system.payMoney(), 0);
}

TEST_F(Possessions, ASumThatDoesNotFitNeverTurnsNegative) {
    for (const bool isVisible : {true, false}) {
        // Two more than this would pass the largest 64-bit number by one. Cash ends at the 32-bit
        // maximum and gold at the 64-bit one.
        user.gameMoney = user.payMoney = kLargest - 1;
        isVisible ? system.AddGameMoney(2, TradeFeature::Cheat)
                  : system.AddGameMoneyInvi(2, TradeFeature::Cheat);
        isVisible ? system.AddPayMoney(2, TradeFeature::Cheat)
                  : system.AddPayMoneyInvi(2, TradeFeature::Cheat);
        EXPECT_EQ(user.gameMoney, 2147483647);
        EXPECT_EQ(user.payMoney, kLargest);
    }
    // This is the smallest 64-bit number, whose opposite doesn't fit, so code that simply negates
    // the amount would overflow.
    system.AddGameMoneyInvi(-kLargest - 1, TradeFeature::Cheat);
    EXPECT_EQ(user.gameMoney, 0);
}

TEST_F(Possessions, TheEventSpaceHasItsOwnCashAndSharesTheGold) {
    // A second controller is added only if the game hasn't brought one.
    if (!EventShortTimeController::Instance) game.Add<EventShortTimeController>();
    EventShortTimeController::Instance->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    system.AddGameMoney(5, TradeFeature::Cheat);
    // Goes to the ordinary cash even inside the event: 45000 + 1 shows up after leaving, while the
    // 5 stay behind.
    system.AddBaseGameMoney(1, TradeFeature::Giftcode);
    system.AddPayMoney(3, TradeFeature::Cheat);
    EXPECT_EQ(system.gameMoney(), 5);
    EventShortTimeController::Instance->CurMyState = EventShortTimeController::MyState::None;
    EXPECT_EQ(system.gameMoney(), 45001);
    EXPECT_EQ(system.payMoney(), 3);
}

TEST_F(Possessions, TokensAreSpentOnlyWhenTheyAreThere) {
    system.AddLazyEventTokens(5, false);
    // A spend of 6 from 5 is refused, not cut down to what is there; the 4 after it leave 1.
    // redempTokens counts the gains only and stays at 5.
    system.AddLazyEventTokens(-6, false);
    system.AddLazyEventTokens(-4, false);
    EXPECT_EQ(user.lazyEventTokens, 1);
    EXPECT_EQ(user.redempTokens, 5);
    // These are 101 codes, and the oldest is forgotten: the list keeps the last hundred.
    for (int code = 0; code <= 100; ++code) system.AddUsedGiftCode(std::to_string(code));
    EXPECT_FALSE(system.CheckUsedGiftCode("0"));
    EXPECT_TRUE(system.CheckUsedGiftCode("1"));
}

TEST_F(Possessions, ANewGunBecomesTheFirstAndTheStrongerOldOneStays) {
    const int kept = system.GetStrongerGun()->idItem, gun = system.GetGunID("M4A1");
    system.UnlockGunByEvent(gun, 0, false);
    EXPECT_TRUE(system.CheckHaveGun(gun));
    // The new gun takes slot 0, and the stronger of the old ones moves to or stays in slot 1.
    system.CheckEquipIfNeed(gun);
    EXPECT_EQ(user.equipedItems.at(0), gun);
    EXPECT_EQ(user.equipedItems.at(1), kept);

    // The gun is taken away while slot 0 still names it. The repair must find a replacement that
    // isn't already in the other slot.
    system.RemoveGun(gun);
    system.FixedWrongEquipWeapon();
    EXPECT_TRUE(system.GetCurEquipedGun(0));
    EXPECT_NE(user.equipedItems.at(0), user.equipedItems.at(1));
}

TEST_F(Possessions, AWonMissionMakesWayForTheNextInItsQueue) {
    // Position 0 shows mission 3 with 5 and 6 queued behind it; position 1 shows mission 4 with no
    // queue.
    user.dicMission = {{0, MisssionInfo(3)}, {1, MisssionInfo(4)}};
    user.backupList = {{0, {MisssionInfo(5), MisssionInfo(6)}}};
    // Mission 6 is won while still in the queue, so the shown missions don't change. When 3 is
    // won, 5 moves up, and the emptied queue loses its entry.
    system.RemoveMissionById(6);
    EXPECT_EQ(system.GetDisplayMissions(), "3;4;");
    system.RemoveMissionById(3);
    EXPECT_EQ(user.dicMission.at(0).battleInfoID, 5);
    EXPECT_TRUE(user.backupList.empty());
    // Won missions are kept as pairs of first and last: 1 to 3, and 6 to 6.
    EXPECT_THAT(user.battleCompleted.ListVal, ElementsAre(1, 3, 6, 6));
    EXPECT_EQ(system.GetLowestMissionID(), 4);
}

TEST_F(Possessions, AGunThatComesWithASkinIsOnlyForSaleAndTheSkinCanBeTakenBack) {
    const int gun = system.GetGunID("M4A1");
    system.SetIdGunSale(gun);
    system.UnlockGunByEvent(gun, 1, true);
    // The gun is in unlockinventory but doesn't count as owned. Being unlocked also ends its sale.
    EXPECT_FALSE(system.CheckHaveGun(gun));
    EXPECT_TRUE(user.unlockinventory.contains(gun));
    EXPECT_EQ(system.idGunSale(), 0);
    EXPECT_TRUE(system.ShowInGunShop("M4A1_1"));

    // The deleted skin was the current one, so the index returns to 0. A part can still be
    // recorded for a skin that isn't owned.
    system.DeleteSkin("M4A1", 1);
    EXPECT_FALSE(system.isOwnedGunSkin("M4A1_1"));
    EXPECT_EQ(user.gunSkinData.at("M4A1").CurrentIndex, 0);
    system.AddSkinPart(gun, 1, 2, false);
    EXPECT_EQ(user.gunSkinData.at("M4A1").GetPart(1), 2);
}

TEST_F(Possessions, AStrayOrLentGunLeavesBothSlotsFilled) {
    const int first = system.GetDefaultGun(0)->idItem, second = system.GetDefaultGun(1)->idItem;
    // Slot -1 doesn't exist, and slot 1 is missing. Merely asking for the current gun drops the
    // one and fills the other with its default.
    user.equipedItems = {{0, first}, {-1, first}};
    system.GetCurEquipedGun(0);
    EXPECT_FALSE(user.equipedItems.contains(-1));
    EXPECT_EQ(user.equipedItems.at(1), second);

    // A lent gun is described by three fields: its id, the slot it took and the gun to put back.
    // Undoing sets the slot to -1, meaning that nothing is lent.
    user.equipedItems[0] = system.GunTokenId = system.GetGunID("M4A1");
    system.GunTokenSlotIndex = 0;
    system.GunTokenRestore = first;
    system.UndoGunToken();
    EXPECT_EQ(user.equipedItems.at(0), first);
    EXPECT_EQ(system.GunTokenSlotIndex, -1);
}

TEST_F(Possessions, NoMoreSpecialBulletsAreTakenBackThanThereAre) {
    int missing = 0;
    user.ammoInventory[10] = 4;
    // Only 4 of the 10 can be taken; the callback gets the shortfall, 10 - 4 = 6.
    system.RemoveSpecialBullet(10, 10, [&](int bullets) { missing = bullets; });
    EXPECT_EQ(system.GetCurBulletGun(10), 0);
    EXPECT_EQ(missing, 6);
}

TEST_F(Possessions, TheFirstArmourComesAtLevelFiveAndReddensAsItWears) {
    // Level 5 during the start gives nothing. On the map, level 4 is still too low, and reaching 5
    // brings the armour.
    system.SetLevel(5);
    EXPECT_TRUE(user.armor.empty()) << "not while the game starts";
    game.GoToMap();
    system.SetLevel(4);
    EXPECT_TRUE(user.armor.empty());
    system.SetLevelQuestMission(5);
    double& durability = user.armor.at(user.curArmor).durability;
    std::string shown;
    // -1 has all bits set, which is opaque white: undamaged armour isn't tinted.
    EXPECT_EQ(system.GetColorArmor(shown), -1);
    durability /= 2;
    // At half durability red stays at 255, while green and blue fall to 127, or 7F. The repair
    // price is the 25 missing points times 50.
    EXPECT_EQ(static_cast<unsigned>(system.GetColorArmor(shown)), 0xFF7F7FFFu);
    EXPECT_EQ(shown, "25/50");
    EXPECT_EQ(system.GetCurArmorPriceRepair(), 25 * 50);
}

TEST_F(Possessions, EventBoxesAddUpByTheirId) {
    // Boxes lie in one flat list of id and amount in turn. Id 2 gets 3 and then 4, which makes 7,
    // and id 3 is appended. A search that looked at every element would take that 7 for an id.
    system.AddRedempBox(2, 3);
    system.UpdateRedempBox(3, 1, true);
    system.UpdateRedempBox(2, 4, false);
    EXPECT_THAT(user.eventBoxes, ElementsAre(2, 7, 3, 1));
    EXPECT_EQ(system.GetRedempBoxAmount(7), 0) << "an amount is no id";
}
