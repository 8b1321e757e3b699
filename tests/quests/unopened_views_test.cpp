/*
 * Runs views that are spawned straight from their prefabs: the level-up view, a slot reel, a
 * reward spin and the medals. Each test first puts in place what the view reads, such as the
 * player's level, the spin's state or the list of medals, then calls PreRender or Show and lets
 * the game run as long as the animation takes. What counts is read from the view's parts or from
 * the player's gold.
 */
#include <gtest/gtest.h>

#include "config/tables/rewards/config_mystery_reward.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/medals/unused/medal_system_view.h"
#include "meta/medals/unused/medal_widgets.h"
#include "meta/quests/unused/level_up_view.h"
#include "meta/spinner/unused/spin_reward_item.h"
#include "meta/spinner/unused/spin_view.h"
#include "meta/spinner/unused/supply_depot_view.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale::test {
namespace {

struct UnopenedViews : testing::Test {
    RealGame game{"mission11"};

    UnopenedViews() { game.GoToMap(); }
    template <class T>
    engine::Ref<T> Make() {
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
};

TEST_F(UnopenedViews, ANewRankPaysOnce) {
    const auto view = Make<LevelUpView>();
    const auto gold = DSystem::instance()->payMoney();
    // The level is set both in the player's data and in the UI state, so the view and the save
    // agree on the new rank. Six seconds later its 2 gold have been paid, and showing the view
    // again adds none.
    GUIManager::UIState()->LevelData.PlayerLevel = DSystem::instance()->userData->level = 2;
    view->PreRender();
    view->Show();
    game.Run(6);
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 2);
    view->ShowMe();
    EXPECT_EQ(DSystem::instance()->payMoney(), gold + 2);
}

TEST_F(UnopenedViews, AReelSnapsToACellAndGoesRound) {
    const auto view = Make<SupplyDepotView>();
    view->Show();
    // From 180 the reel goes up to 240 and from 60 down to 0, so rounding always in one direction
    // would fail one of them. From 1500 it lands on 0, as the reel goes round.
    for (const auto& [from, to] : {std::pair(180.0f, 240.0f), {60, 0}, {1500, 0}}) {
        view->Machine().curPinItem[0].y = from;
        view->CorrectPosition(0);
        EXPECT_EQ(view->Machine().curPinItem[0].y, to);
    }
}

TEST_F(UnopenedViews, TheSpinEndsOnTheChosenRewardEvenWithNowhereElseToGo) {
    ConfigMysteryRewardRecord reward;
    // The id, the slot and the generated index below are all 2, which is the slot that has to be
    // lit at the end.
    reward.id = reward.slotId = 2;
    ConfigMysteryReward table;
    // The table holds a plain pointer to the local record. It is taken out again at the end,
    // before the table is destroyed.
    table.records.push_back(&reward);
    SpinSubStore::State() = {.RewardRecord = &reward,
                             .RewardGeneratedIndex = 2,
                             .IsEventValid = true,
                             .Config = &table,
                             .AvailableRewardNum = 2};
    const auto view = Make<SpinView>();
    view->PreRender();
    view->Spin();
    // The spin is still going after 2 seconds and over after 5. Only then is the highlight
    // checked, on slot 2 and on no other.
    game.Run(2);
    EXPECT_TRUE(view->IsSpinning());
    game.Run(3);
    EXPECT_FALSE(view->IsSpinning());
    const auto effects = view->Object().GetAllBelow<SpinRewardFxItem>(true);
    for (int slot = 0; slot < std::ssize(effects); ++slot)
        EXPECT_EQ(effects[slot]->HighlightPos->IsActive(), slot == 2);
    table.records.clear();
}

TEST_F(UnopenedViews, AMedalsEffectHoldsTheScreen) {
    MedalRecord first, second;
    const auto view = Make<MedalSystemView>();
    view->SetMedals({&first, &second});
    view->PreRender();
    game.Run(1);
    EXPECT_EQ(view->GetBackWarning(), "");
    // The effect's flag is set directly on the medal's detail part. While it is up the view must
    // refuse the back key by answering with CAN_NOT_BACK.
    view->Object().GetBelow<MedalDetailCrtl>(true)->isShowEffect = true;
    EXPECT_EQ(view->GetBackWarning(), GUIManager::CAN_NOT_BACK);
}

}  // namespace
}  // namespace Orvale::test
