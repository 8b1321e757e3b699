// The mystery board and the slot machine, which nothing opens.
#include <gtest/gtest.h>

#include "core/event_manager.h"
#include "game/d_system.h"
#include "tests/support/mystery_board.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "unused/meta/spinner/spin_reward_fx_item.h"
#include "unused/meta/spinner/supply_depot_view.h"

namespace Orvale::test {
namespace {

struct UnopenedSpins : OnMap {};

TEST_F(UnopenedSpins, TheSpinEndsOnTheDrawnRewardAlsoWhenItIsTheLast) {
    for (const std::vector<int>& received : {std::vector{0}, {0, 1, 2, 3, 4, 5, 7}}) {
        const auto view = Make<SpinView>();
        MysteryBoard board(view);
        board.store.ReceivedRewards = received;
        board.store.UpdateData();
        view->Show();
        DSystem::instance()->isSpentGoldSuccess = true;
        board.store.DoPurchase();
        game.Run(2);
        EXPECT_EQ(view->IsSpinning(), received.size() == 1);
        game.Run(5);
        EXPECT_FALSE(view->IsSpinning());
        const auto effects = view->Object().GetAllBelow<SpinRewardFxItem>(true);
        for (int slot = 0; slot < std::ssize(effects); ++slot) {
            const bool isDrawn = slot == SpinSubStore::State().RewardGeneratedIndex;
            EXPECT_EQ(effects[slot]->HighlightPos->IsActive(), isDrawn);
            EXPECT_EQ(effects[slot]->EffSprite->Colour().a == 0, isDrawn);
        }
        EXPECT_TRUE(Shows(view->Object(), " left") && !Shows(view->Object(), "9,000"));
        view->Object().DestroyNow();
    }
}

TEST_F(UnopenedSpins, AReelSnapsToACellAndGoesRound) {
    const auto view = Make<SupplyDepotView>();
    view->Show();
    for (const auto& [from, to] : {std::pair(172.5f, 230.0f), {57.5f, 0}, {1500, 0}}) {
        view->Machine().curPinItem[0].y = from;
        view->CorrectPosition(0);
        EXPECT_EQ(view->Machine().curPinItem[0].y, to);
    }
}

TEST_F(UnopenedSpins, TheSlotMachineChargesPaysAndTellsOfAMissingVideo) {
    const auto view = Make<SupplyDepotView>();
    view->Show();
    game.Play("wait 1 seconds\ntap notifyButton\ntap btnClaim1");
    const auto reels = view->Object().GetAllBelow<TimingGiftReel>();
    reels[1]->btnGoldSpin->Click();
    EXPECT_EQ(DSystem::instance()->payMoney(), 997);
    EXPECT_TRUE(reels[0]->btnGoldSpin->IsInteractable() && !reels[1]->btnGoldSpin->IsInteractable());
    view->Machine().AddGift(TimingGiftGold, 1);
    EXPECT_GT(DSystem::instance()->payMoney(), 997);

    view->Machine().EnabledButtonVideoSpins(true, false, true);
    EXPECT_TRUE(view->IsBtnSpinSlot1Enable() && !view->IsBtnSpinSlot2Enable());
    GameDirector::Events().HandleEvent(
        SupplyDepotUIActionEvent(SupplyDepotUIAction::HandleVideoAdsOpen, {"result=False"}));
    EXPECT_TRUE(GuiManager::instance()->IsMessageBoxShowing());
    EXPECT_FALSE(view->IsBtnSpinSlot3Enable());
}

}  // namespace
}  // namespace Orvale::test
