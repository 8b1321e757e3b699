#include <gtest/gtest.h>

#include <algorithm>

#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "game/game_hub.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

namespace Orvale::test {
namespace {

struct RewardNotice : OnMap {
    RewardReceivedManager& notices = *RewardReceivedManager::instance();

    static auto& Presented() { return GUIManager::UIState()->PopupReceiveWeaponData.WeaponInfos; }
    void CloseScreen() {
        game.Run(3);
        GUIManager::instance()->BackInner(Screen_ReceiveWeaponView::LayerType());
        game.Run(1);
    }
};

TEST_F(RewardNotice, MoneyArrivesOnceAfterItsFlight) {
    int arrivals = 0;
    notices.PaymoneyChange.Add([&] { ++arrivals; });
    notices.AddGold(3, {}, true);
    notices.AddGold(5, {}, true);
    game.Run(0.8f);
    EXPECT_EQ(arrivals, 0);
    game.Run(0.2f);
    EXPECT_EQ(arrivals, 1);
    game.Run(2);
    EXPECT_EQ(arrivals, 1);
}

TEST_F(RewardNotice, OneGunAndOneSkinComeOneAfterTheOther) {
    notices.AddWeapon("AK47");
    notices.AddWeaponSkin("AK47_1");
    notices.ShowReward();
    game.Run(0.2f);
    ASSERT_EQ(Presented().size(), 1u);
    EXPECT_EQ(Presented()[0].second, 0);
    EXPECT_TRUE(notices.IsShowing);
    CloseScreen();
    ASSERT_EQ(Presented().size(), 1u);
    EXPECT_EQ(Presented()[0].second, 1);
    CloseScreen();
    EXPECT_FALSE(notices.IsShowing);
}

TEST_F(RewardNotice, ThePriceFloatsAwayOnceTheNewGunWasLookedAt) {
    const auto prices = [] {
        return std::ranges::count_if(engine::FindAll<TextChangeEff>(),
                                     [](const auto& each) { return bool(each->textlb); });
    };
    notices.AddWeapon("AK47");
    notices.ShowReward();
    game.Run(0.2f);
    ASSERT_TRUE(notices.IsShowing);
    TextChangeEff::Slots().gamemoney = -18'000;
    DSystem::instance()->GamemoneyChange();
    game.Run(0.5f);
    EXPECT_EQ(prices(), 0);
    CloseScreen();
    EXPECT_EQ(prices(), 1);
}

TEST_F(RewardNotice, WhatCannotBePresentedHoldsNothingUp) {
    for (const char* skin : {"AK47", "AK47_x", "AK47_-1", "Nothing_1", ""}) notices.AddWeaponSkin(skin);
    notices.AddWeapon("AK47_0");
    notices.ShowReward();
    game.Run(0.2f);
    EXPECT_TRUE(notices.WeaponIds.empty() && notices.WeaponSkinIds.empty());
    EXPECT_FALSE(notices.IsShowing);

    notices.IsShowing = true;  // of a screen that is gone
    game.Run(0.1f);
    EXPECT_FALSE(notices.IsShowing);
}

}  // namespace
}  // namespace Orvale::test
