// What nothing in the game starts: hints, introductions and flows, in the scene Hints.
#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/data/wall_clock.h"
#include "engine/render/camera.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/config/table_rows.h"
#include "tutorial/hints/simple_tutorial_node.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/framework/tutorial/tutorial_manager.h"

namespace {

using namespace Orvale;
using PimLibs::Tutorial::TutorialManager;
using PimLibs::UI::ViewManager;

int& SavedStep() { return DSystem::instance()->userData->tutorialStep; }

struct HintsScene : testing::Test {
    engine::test::Game game;

    HintsScene() { engine::Scenes::Load("Hints"); }
    void PlayUpTo(std::string_view line) {
        const std::string script =
            engine::Replace(*engine::ReadFile("tests/tutorial/hints.txt"), "\nshot ", "\n# ");
        game.Play(script.substr(0, script.find(line)));
    }
    void ExpectAllFree() {
        game.Run(1);
        const ViewManager& views = *ViewManager::GetInstance();
        EXPECT_FALSE(views.IsBlockEvent() || views.IsBlockEventForTutorial() || !views.IsEnableOSBackKey());
        EXPECT_FALSE(*DTutorialManager::isTutorialPlay || *DTutorialManager::isSlowMotion ||
                     DTutorialManager::IsStopCameraInTutorial());
        EXPECT_EQ(engine::Time::Scale(), 1);
    }
};

TEST_F(HintsScene, ShowsOneOfEachAndGivesAllBack) {
    PlayUpTo("its end");
    ExpectAllFree();
    EXPECT_EQ(SavedStep(), 3);
    EXPECT_EQ(DSystem::instance()->userData->TutorialNodeTriggered, std::vector{12});
    EXPECT_EQ(engine::FindAll<TutorialNodeOB>(true).size(), 1u) << "one overlay serves them all";
    EXPECT_EQ(engine::Camera::Main()->Position(), (engine::Vec3{0, 1.6f, -3}));
}

TEST_F(HintsScene, ASkippedOrAbortedFlowFreesItsButton) {
    PlayUpTo("tap Layer 1/First");
    TutorialManager& flow = *engine::FindFirst<TutorialManager>();
    flow.AbortCurrentTutorial();
    ExpectAllFree();
    PimLibs::Tutorial::MultiFlowTutorial::Instance()->StartTutorial(0, "first");
    game.Play("wait for LBDialog");
    flow.SkipTutorial();
    ExpectAllFree();
    game.Play("tap First\ntap Second\nwait until HintsDemoView.clicked AB");
}

TEST_F(HintsScene, AClickStepWhoseViewClosesWaitsForItAgain) {
    PlayUpTo("tap Layer 1/First");
    ViewManager& views = *ViewManager::GetInstance();
    views.PopView(ViewLayerType::Main);
    game.Run(1);
    EXPECT_FALSE(views.IsBlockEvent() || views.IsBlockEventForTutorial());
    views.PushView("Prefab/Demo/Hints/Screen", ViewLayerType::Main);
    game.Play("wait for RDialog\ntap Layer 1/First\nwait for LBDialog");
}

struct Hint : HintsScene {
    Hint() {
        for (const auto& node : engine::FindAll<HintNode>()) node->DestroyNow();
        engine::FindObject("Demo")->SetActive(false);
        engine::WallClock::Set(engine::DateTime(2025, 3, 5, 12, 0, 0, engine::TimeKind::Local));
    }
    void Rows(std::string_view columns, std::initializer_list<std::string_view> rows) {
        test::Fill<TutorialConfig>(ConfigManager::instance()->configTutorial, columns, rows);
    }
    template <class Kind>
    engine::Ref<Kind> Show(int id) {
        const auto node = engine::FindObject("Counted")->Add<Kind>();
        node->idControl = id;
        game.Run(0.1f);
        node->ShowMe();
        return node;
    }
};

TEST_F(Hint, ThatIsDestroyedWhileItShowsHoldsNothing) {
    Rows("step idControl isPause", {"1 5 1", "2 6 1"});
    Show<TutorialNode>(5)->Destroy();
    EXPECT_TRUE(*DTutorialManager::isSlowMotion);
    ExpectAllFree();
    Show<TutorialNodeTrigger>(6)->Destroy();
    EXPECT_TRUE(DTutorialManager::IsStopCameraInTutorial());
    ExpectAllFree();
}

TEST_F(Hint, WithoutARowShowsNothingAndMarksNothing) {
    game.ExpectError("the hint 99 has no row");
    Show<TutorialNodeTrigger>(99);
    ExpectAllFree();
    EXPECT_TRUE(DSystem::instance()->userData->TutorialNodeTriggered.empty());
}

TEST_F(Hint, WaitsForItsDelayAndEndsTheFirstPhaseByATouchOnTheCover) {
    Rows("step idControl delay isShowNext des", {"1 5 2 1 EndPhaseONE", "2 6 0 0 -", "3 7 0 0 -"});
    const auto node = Show<TutorialNode>(5);
    game.Run(1.5f);
    EXPECT_FALSE(node->tutorialNodeUI);
    game.Play("wait 1 seconds\ntap 0.9 0.9");
    ASSERT_TRUE(node && node->tutorialNodeUI);
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(4));
    game.Play("wait 2 frames\ntap 0.9 0.9");
    ExpectAllFree();
    EXPECT_EQ(SavedStep(), 4);
}

TEST_F(Hint, AnIntroductionWithoutPagesDoesNotBegin) {
    engine::FindFirst<SimpleTutorialNodeOBUI>(true)->Init(*engine::FindObject("Timed")->Get<engine::Box>(),
                                                          {SimpleTutorial::BatIntroduce});
    ExpectAllFree();
}

}  // namespace
