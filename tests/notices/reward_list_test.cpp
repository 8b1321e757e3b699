/*
 * Follows rewards from the list on screen to the player's account and the save. Show opens a list
 * or queues it behind an open one, and closing the list claims what it holds. Prizes that can't be
 * handed over at once, such as boxes, are kept as owed and paid while the game runs. The handlers
 * are set after Show and belong to the list shown last, so this order matters. A plain question
 * box is tested at the end.
 */
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/dialogs/d_message_box_cortana.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"

namespace Orvale::test {
namespace {

struct RewardList : OnMap {};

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
    // Set after Show, this belongs to the first list. The second assignment below goes with the
    // waiting list and must not replace it.
    box->OnCompleteClaim = [&] { completed += "1"; };
    box->Show("Second", "", {{GunSkin, 1, 0, gun->picName}});
    box->OnCompleteClaim = [&] { completed += "2"; };
    box->Hide();
    EXPECT_EQ(completed, "1");
    // The player starts with 1000 gold, and the first list adds 7. The waiting list has granted
    // nothing yet.
    EXPECT_EQ(DSystem::instance()->payMoney(), 1007);
    EXPECT_FALSE(DSystem::instance()->isOwnedGunSkin(gun->picName, 1));
    box->Hide();
    // No list is left, so another Hide must neither grant nor complete again.
    box->Hide();
    EXPECT_EQ(completed, "12");
    // Starting again from the last flushed save proves that the claims were written. The sum is
    // 1000 + 7 + 50, the 50 standing for a gun he already owned.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_EQ(DSystem::instance()->payMoney(), 1057);  // he had the gun by then
}

TEST_F(RewardList, WhatOnlyANewerVersionKnowsStaysOwedAndCostsNoOther) {
    constexpr auto kMoon = R"({"kind":"Moon","amount":3})";
    engine::SettingsStore::SetText("owed_prizes", engine::Format("[{0}]", kMoon));
    OwedPrizes::Add({.kind = Prize::Kind::Gold, .amount = 5});
    // All() leaves out the kind it can't read, so one prize is listed though two are stored.
    EXPECT_EQ(OwedPrizes::All().size(), 1u);
    game.Run(2);
    EXPECT_EQ(DSystem::instance()->payMoney(), 1005);
    // The gold is paid and gone from the store, while the unknown entry is written back word for
    // word.
    EXPECT_EQ(engine::SettingsStore::GetText("owed_prizes"), engine::Format("[{0}]", kMoon));

    // The end of the Outbreak hands its gold over to the normal game.
    engine::SettingsStore::SetText("EST_owed_prizes",
                                   std::string("[") + kMoon + R"(,{"kind":"Gold","amount":5}])");
    // The known prize moves to the normal list, and the unknown one stays under the event's key.
    OwedPrizes::KeepFromEvent();
    EXPECT_EQ(OwedPrizes::All().size(), 1u);
    EXPECT_EQ(engine::SettingsStore::GetText("EST_owed_prizes"), engine::Format("[{0}]", kMoon));
}

TEST_F(RewardList, BoxesAreOwedUntilTheyOpenOneAfterAnother) {
    const auto box = DMessageBoxRewardList::instance();
    bool isComplete = false;
    box->Show("Boxes", "", {{GiftRewardType::Box, 3, 1, ""}});
    box->OnCompleteClaim = [&] { isComplete = true; };
    box->Hide();
    // The countdown happens in the condition, so the body sees 2, 1 and 0. In the last round
    // nothing is owed any more, but the claim isn't complete until that box is closed too.
    for (std::size_t owed = 3; owed-- > 0;) {
        game.Run(1);
        EXPECT_EQ(OwedPrizes::All().size(), owed);
        EXPECT_FALSE(isComplete);
        GUIManager::instance()->BackInner(ViewLayerType::Topmost);
    }
    game.Run(1);
    EXPECT_TRUE(isComplete);
}

TEST_F(RewardList, AnEmptyListSaysSoAndOnlyCompletes) {
    const auto box = DMessageBoxRewardList::instance();
    std::string steps;
    box->Show("Gift", "Yours", {});
    box->OnStartClaim = [&] { steps += "start "; };
    box->OnCompleteClaim = [&] { steps += "complete"; };
    EXPECT_TRUE(Shows(box->Object(), "Please enter another code"));
    // The flag is held while the list stands and released when it closes, even if there was
    // nothing to grant.
    EXPECT_TRUE(*EventShortTimeController::ForceNormalSpace);
    game.Play("tap btnOk");
    // OnStartClaim isn't called for an empty list, so "start " is missing here.
    EXPECT_EQ(steps, "complete");
    EXPECT_FALSE(*EventShortTimeController::ForceNormalSpace);
}

TEST_F(RewardList, EveryKindHasACellAndCanBeClaimed) {
    using enum GiftRewardType;
    const auto box = DMessageBoxRewardList::instance();
    // The last entry has the kind None, which must neither break the layout nor stop the others
    // from being claimed.
    box->Show("Gift", "All of this is yours.",
              {{GameMoney, 12000, 0, ""},
               {GunSkin, 1, 0, "Blaster"},
               {GunSkin, 1, 1, "AK47"},
               {Card, 4, 1, ""},
               {Sku, 1, 0, "com.pack"},
               {SpecialSpaceGameMoney, 9, 0, ""},
               {RaidbossTicket, 2, 0, ""},
               {None, 1, 0, ""}});
    game.Run(1);
    for (const char* words : {"GIFT", "CASH", "12,000", "CARDS", "PACK", "RAID TICKET"})
        EXPECT_TRUE(Shows(box->Object(), words)) << words;
    game.Play("tap btnOk\nwait 1 seconds");
    EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin("AK47", 1));
    EXPECT_TRUE(OwedPrizes::All().empty());
}

struct PlainQuestion : OnMap {};

TEST_F(PlainQuestion, StaysUntilAnAnswerHidesIt) {
    const auto box = DMessageBoxCortana::instance();
    int refusals = 0;
    // The box doesn't close by itself: Yes hides it because its action does so. No just counts,
    // which is why Yes can still be tapped a second later.
    box->Show(
        "Close the offer?", [&] { box->Hide(); }, [&] { ++refusals; });
    game.Play("tap OnButtonNo\nwait 1 seconds\ntap OnButtonYes");
    EXPECT_EQ(refusals, 1);
    EXPECT_FALSE(box->Object().IsActive());
}

}  // namespace
}  // namespace Orvale::test
