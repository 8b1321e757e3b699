// When the red dots show.
#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/liveops/config_elo_quest.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "config/tables/shop/config_growth_fund.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/tower_pass_controller.h"
#include "liveops/passes/tower_pass_flow.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_quest_notifier.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "meta/quests/quest_notifiers.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/tower/tower_info_view.h"
#include "shop/growth_fund_system.h"
#include "tests/config/table_rows.h"
#include "tests/support/real_game.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/flows/quest_pass_flow.h"
#include "ui/screens/map/flows/spinner_flow.h"

namespace Orvale::test {
namespace {

struct Dots : testing::Test {
    RealGame game{"mission11"};
    engine::Ref<NotificationDot> dot;

    Dots() {
        game.GoToMap();
        dot = NewDot();
    }
    engine::Ref<NotificationDot> NewDot() { return game.Spawn<NotificationDot>("UI/Kit/Notice"); }
    bool Shows() const {
        dot->SetDotStatus();
        return dot->IsShowing();
    }
    static ConfigManager& Tables() { return *ConfigManager::instance(); }
};

engine::Routine<> LastTwoSeconds() { co_await engine::Seconds(2); }

TEST_F(Dots, OneWaitsHalfASecondAndHidesFromTheGuide) {
    dot->SetNotiContext<DefaultNotifier>();
    game.Run(0.4f);
    EXPECT_FALSE(dot->IsShowing());
    game.Run(0.2f);
    EXPECT_TRUE(dot->IsShowing());
    QuickTutorial::SetSkipTutorial(false);
    QuickTutorial::Push(LastTwoSeconds, TutorialPriority::Default);
    game.Run(1);
    EXPECT_FALSE(dot->IsShowing());
    QuickTutorial::Instance()->OnButtonSkipTutorial();
    game.Frame();
    EXPECT_TRUE(dot->IsShowing());

    game.ExpectError("Null noti type");
    EXPECT_FALSE(dot->SetNotiContext(nullptr));
    EXPECT_FALSE(Shows());
}

TEST_F(Dots, AnEdgeShowsWhatLiesBeyondIt) {
    const auto inList = NewDot();
    inList->SetNotiContext<DefaultNotifier>();
    inList->SetDotStatus();
    inList->SetPosition(dot->Position() + engine::Vec3{100, 20, 0});
    const std::pair<engine::Vec2, bool> cases[] = {
        {{1, 0}, true}, {{-1, 0}, false}, {{0, 1}, false}, {{1, 1}, false}, {{0, 0}, false}};
    for (const auto& [direction, shows] : cases) {
        dot->SetNotiContext<ScrollNotifier>().Init({inList}, direction);
        EXPECT_EQ(Shows(), shows) << direction.x << " " << direction.y;
    }
}

TEST_F(Dots, TheSpinnersFollowsItsFreeSpins) {
    const auto icon = engine::FindAll<SpinnerFlow>().front()->Get<ControlPointMap2DCtrl>();
    for (const int spins : {1, 0}) {
        LuckySpinnerManager::FreeSpins.count.Set(spins);
        game.Run(1);
        EXPECT_EQ(icon->notifier->IsShowing(), spins > 0);
    }
}

TEST_F(Dots, TheTowersPassCountsPassedFloorsAndBoughtStars) {
    Fill<ConfigTowerPassRecord>(Tables().ConfigTowerPass, "ID Reward1 Reward2",
                                {"1 Cash Gold", "51 Cash Gold"});
    TowerPassController& pass = *TowerPassController::instance();
    auto& notifier = dot->SetNotiContext<TowerPassNotifier>();
    TowerInfoView::SetCurTower(51);
    EXPECT_FALSE(Shows()) << "before its introduction";
    TowerPassFlow::FirstShow.Set(false);
    EXPECT_TRUE(Shows());
    pass.ClaimedFlag(1, 1) = true;
    pass.Purchase(2, 2);
    EXPECT_FALSE(Shows());
    pass.Purchase(1, 2);
    EXPECT_TRUE(Shows());
    notifier.SetNotiRange(51, 100);
    EXPECT_FALSE(Shows());
    TowerInfoView::SetCurTower(52);
    EXPECT_TRUE(Shows());
}

TEST_F(Dots, TheRaidsPassCountsTiersAndThenItsLoop) {
    Fill<ConfigRaidPassRecord>(Tables().configRaidPass, "ID level Reward1 Reward2",
                               {"1 1 Cash Gold", "2 2 Cash Gold"});
    Fill<ConfigPassLoopRewardRecord>(Tables().configdPassLoopReward, "ID exp rewardLimit", {"1 10 1"});
    dot->SetNotiContext<RaidPassNotifier>();
    UserRaidPassData& pass = PassSystem::instance()->RaidPassData();
    RaidPassFlow::FirstShow.Set(false);
    pass.list_ClaimedReward = {{true, false}, {false, false}};
    pass.startTimeInTick = ServerConfigManager::instance()->Now().Ticks();
    pass.durationTime = 13;
    pass.done_CheckDataEvent = true;
    pass.passPremium_Type = 1;
    pass.seasonId = 0;
    EXPECT_FALSE(Shows()) << "without a season";
    pass.seasonId = 1;
    EXPECT_TRUE(Shows());
    pass.passPremium_Type = 0;
    pass.currentEXP = 10;
    EXPECT_FALSE(Shows());
    pass.passTier = 2;
    pass.list_ClaimedReward[1].Item1 = true;
    EXPECT_TRUE(Shows());
    pass.lastRewardClaimedCount = 1;
    EXPECT_FALSE(Shows());
}

TEST_F(Dots, TheQuestsPassWaitsForItsIntroduction) {
    Fill<ConfigRaidPassRecord>(Tables()._configQuestPass, "ID level Reward1", {"1 1 Cash"});
    PassSystem::instance()->DailyPassData().CheckDataEvent();
    dot->SetNotiContext<QuestPassNotifier>();
    for (const bool isToCome : {true, false}) {
        QuestPassFlow::FirstShow.Set(isToCome);
        EXPECT_EQ(Shows(), !isToCome);
    }
}

TEST_F(Dots, TheFundCountsReachedMissionsOnceItIsBought) {
    Fill<ConfigGrowthFundRecord>(Tables().configGrowthFunds, "id mission", {"1 5", "2 50"});
    dot->SetNotiContext<GrowthFundNotifier>();
    EXPECT_FALSE(Shows());
    DSystem::instance()->userData->battleCompleted.Init({1, GrowthFundSystem::missionUnlock});
    GrowthFundSystem::purchased_growthfund.Set(1);
    EXPECT_TRUE(Shows());
    GrowthFundSystem::lst_claim_id_growthfund.Set({1});
    EXPECT_FALSE(Shows());
}

TEST_F(Dots, AWheelsQuestGetsHarderWithEachClaim) {
    ConfigELOQuest quests;
    quests.LoadFromString(
        TableText<ConfigELOQuestRecord>("ID questType initObjective stepObjective limit", {"1 7 10 5 2"}));
    EventLiveOpsWheelOfFortuneData data;
    auto& notifier = dot->SetNotiContext<ELOWheelOfFortuneQuestNotifier>();
    EXPECT_FALSE(Shows());
    notifier.SetContext(&data, &quests);
    for (const auto& [claims, progress, shows] :
         {std::tuple(0, 10, true), {1, 14, false}, {2, 20, true}, {3, 99, false}}) {
        data.QuestProgress = {{7, progress}};
        data.QuestMilestone = {{7, claims}};
        EXPECT_EQ(Shows(), shows) << claims;
    }
}

}  // namespace
}  // namespace Orvale::test
