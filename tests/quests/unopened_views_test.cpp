#include <gtest/gtest.h>

#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/quests/unused/level_up_view.h"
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
    for (const auto& [from, to] : {std::pair(180.0f, 240.0f), {60, 0}, {1500, 0}}) {
        view->Machine().curPinItem[0].y = from;
        view->CorrectPosition(0);
        EXPECT_EQ(view->Machine().curPinItem[0].y, to);
    }
}

}  // namespace
}  // namespace Orvale::test
