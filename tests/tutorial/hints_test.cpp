// What nothing in the game starts: hints, introductions and flows, in the scene Hints.
#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/data/wall_clock.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/test/game.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/config/table_rows.h"
#include "tutorial/hints/tutorial_node2.h"
#include "tutorial/hints/tutorial_node_trigger.h"
#include "ui/framework/view_manager.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "unused/tutorial/hints/one_time_show_comp.h"
#include "unused/tutorial/hints/simple_tutorial_node_ob.h"
#include "unused/tutorial/hints/simple_tutorial_node_obui.h"
#include "unused/tutorial/hints/tutorial_node_new.h"
#include "unused/tutorial/qz2_tutorial_view.h"
#include "unused/ui/framework/tutorial/multi_flow_tutorial.h"

namespace {

using namespace Orvale;
using PimLibs::Tutorial::TutorialManager;
using PimLibs::UI::ViewManager;

// A reference into the user data, so tests both set the step and read what a hint has made of it.
int& SavedStep() { return DSystem::instance()->userData->tutorialStep; }

struct HintsScene : testing::Test {
    engine::test::Game game;

    HintsScene() { engine::Scenes::Load("Hints"); }
    // Plays the script of the scene up to the first place where the given text occurs, without
    // that text itself. If the text is not found, find gives npos and the whole script is played,
    // so a changed script can move the point where a test takes over.
    void PlayUpTo(std::string_view line) {
        // Turns the screenshot lines into comments. The pattern begins with a line break, so the
        // word shot inside a line is left alone.
        const std::string script =
            engine::Replace(*engine::ReadFile("tests/tutorial/hints.txt"), "\nshot ", "\n# ");
        game.Play(script.substr(0, script.find(line)));
    }
    // The check that a hint, introduction or flow has given back all it took: input, the back key,
    // the play flags, the camera and the time. These are shared by the whole game, so one of them
    // left behind would stop whatever comes next. The second that runs first leaves time for
    // delayed destruction and for flights back.
    void ExpectAllFree() {
        game.Run(1);
        const ViewManager& views = *ViewManager::GetInstance();
        EXPECT_FALSE(views.IsBlockEvent() || views.IsBlockEventForTutorial() || !views.IsEnableOSBackKey());
        EXPECT_FALSE(*DTutorialManager::isTutorialPlay || *DTutorialManager::isTutorialPlay2 ||
                     *DTutorialManager::isSlowMotion || DTutorialManager::IsStopCameraInTutorial());
        EXPECT_EQ(engine::Time::Scale(), 1);
    }
};

TEST_F(HintsScene, ShowsOneOfEachAndGivesAllBack) {
    PlayUpTo("its end");
    ExpectAllFree();
    EXPECT_EQ(SavedStep(), 5);
    EXPECT_EQ(DSystem::instance()->userData->tutorialStep2, 2);
    EXPECT_EQ(engine::FindFirst<TutorialManager>()->GetNumFinishTutorial(), 6);
    // One trigger id has been recorded, and once, though the script has shown other kinds of hints
    // as well.
    EXPECT_EQ(DSystem::instance()->userData->TutorialNodeTriggered, std::vector{12});
    EXPECT_EQ(engine::FindAll<TutorialNodeOB>(true).size(), 1u) << "one overlay serves them all";
    // The camera must be back at its place after the introductions have moved it.
    EXPECT_EQ(engine::Camera::Main()->Position(), (engine::Vec3{0, 1.6f, -3}));
}

TEST_F(HintsScene, ASkippedOrAbortedFlowFreesItsButton) {
    // Stops just before the tap that the flow waits for, so the flow is holding its button when it
    // is aborted.
    PlayUpTo("tap Layer 1/First");
    TutorialManager& flow = *engine::FindFirst<TutorialManager>();
    flow.AbortCurrentTutorial();
    ExpectAllFree();
    // Starting the flow again after the abort shows that the abort has left it usable, and gives
    // the skip something to end.
    PimLibs::Tutorial::MultiFlowTutorial::Instance()->StartTutorial(0, "first");
    game.Play("wait for LBDialog");
    flow.SkipTutorial();
    ExpectAllFree();
    // Both buttons have to answer to plain taps after the two ways out, which gives the clicks A
    // and B in this order.
    game.Play("tap First\ntap Second\nwait until HintsDemoView.clicked AB");
}

TEST_F(HintsScene, AFlowThatIsDestroyedFreesItsButton) {
    PlayUpTo("tap Layer 1/First");
    // Takes the whole object away in the middle of a step, so no step can finish in the usual way
    // and the button must be freed by the destruction.
    engine::FindObject("Flows")->Destroy();
    ExpectAllFree();
    game.Play("tap First\nwait until HintsDemoView.clicked A");
}

TEST_F(HintsScene, AClickStepWhoseViewClosesWaitsForItAgain) {
    PlayUpTo("tap Layer 1/First");
    ViewManager& views = *ViewManager::GetInstance();
    views.PopView(ViewLayerType::Main);
    game.Run(1);
    // While the view is away there is nothing to tap, so a block that stayed on would lock the
    // player out.
    EXPECT_FALSE(views.IsBlockEvent() || views.IsBlockEventForTutorial());
    views.PushView("Prefab/Unused/Hints/Screen", ViewLayerType::Main);
    // The flow takes up the same step again on the new view: the dialog returns, the same tap is
    // accepted, and the next dialog follows.
    game.Play("wait for RDialog\ntap Layer 1/First\nwait for LBDialog");
}

struct Hint : HintsScene {
    Hint() {
        // Clears the hints that the scene brings along and switches its demo off, so that the one
        // the test adds is not disturbed by others.
        for (const auto& node : engine::FindAll<HintNode>()) node->DestroyNow();
        engine::FindObject("Demo")->SetActive(false);
        // Each test starts at the same moment of the wall clock, which a test can move on by
        // itself, apart from the game's time.
        engine::WallClock::Set(engine::DateTime(2025, 3, 5, 12, 0, 0, engine::TimeKind::Local));
    }
    void Rows(std::string_view columns, std::initializer_list<std::string_view> rows) {
        test::Fill<TutorialConfig>(ConfigManager::instance()->configTutorial, columns, rows);
    }
    // Adds a hint of the given kind to the button Counted and shows it. The id is set before a
    // frame runs, so that whatever the node does at its start already has it. The result is a Ref,
    // which turns false when the hint is destroyed, and many tests check just that.
    template <class Kind>
    engine::Ref<Kind> Show(int id) {
        const auto node = engine::FindObject("Counted")->Add<Kind>();
        node->idControl = id;
        game.Run(0.1f);
        // InitNode belongs to TutorialNode and what derives from it. For other hints the cast
        // gives null and they go straight to ShowMe.
        if (const auto step = node.template As<TutorialNode>()) step->InitNode();
        node->ShowMe();
        return node;
    }
    // Needs a hint that has its overlay, as tutorialNodeUI is followed without a check.
    static engine::Box& Part(const HintNode& node, const std::string& name) {
        return *node.tutorialNodeUI->Find<engine::Box>("allGo/Seen/atNode/" + name);
    }
};

TEST_F(Hint, ThatIsDestroyedWhileItShowsHoldsNothing) {
    Rows("step idControl isPause", {"1 5 1", "2 6 1"});
    Show<TutorialNode>(5)->Destroy();
    // Destroy does not work at once, so the hold can still be seen here. That proves there was
    // something for ExpectAllFree to find released.
    EXPECT_TRUE(*DTutorialManager::isSlowMotion);
    ExpectAllFree();
    Show<TutorialNodeTrigger>(6)->Destroy();
    // The same row setting, isPause, holds the camera for a trigger, where the plain hint above
    // holds slow motion.
    EXPECT_TRUE(DTutorialManager::IsStopCameraInTutorial());
    ExpectAllFree();
}

TEST_F(Hint, WithoutARowShowsNothingAndMarksNothing) {
    // The error is announced beforehand, because the missing row is reported and not passed over
    // in silence.
    game.ExpectError("the hint 99 has no row");
    Show<TutorialNodeTrigger>(99);
    ExpectAllFree();
    EXPECT_TRUE(DSystem::instance()->userData->TutorialNodeTriggered.empty());
}

TEST_F(Hint, WaitsForItsDelayAndEndsTheFirstPhaseByATouchOnTheCover) {
    // The text EndPhaseONE marks the end of the first phase. Ending hint 5 therefore moves the
    // saved step from 1 past the rows 2 and 3 to 4, not just to 2.
    Rows("step idControl delay isShowNext des", {"1 5 2 1 EndPhaseONE", "2 6 0 0 -", "3 7 0 0 -"});
    const auto node = Show<TutorialNode>(5);
    game.Run(1.5f);
    // 1.5 seconds are less than the delay of 2, so there is no overlay yet.
    EXPECT_FALSE(node->tutorialNodeUI);
    game.Play("wait 1 seconds\ntap 0.9 0.9");
    // The hint has come, but a touch so soon after it must not close it.
    ASSERT_TRUE(node && node->tutorialNodeUI);
    // The wait before the cover takes a touch goes by the wall clock, so that is moved on by 4
    // seconds while the game runs just two frames.
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(4));
    game.Play("wait 2 frames\ntap 0.9 0.9");
    ExpectAllFree();
    EXPECT_EQ(SavedStep(), 4);
}

TEST_F(Hint, CountsNoTapBeforeItsStepAndEndsOnlyOnce) {
    Rows("step idControl useCount", {"1 5 0", "2 6 1", "3 7 0", "4 8 0"});
    const auto node = Show<TutorialNode>(6);
    // The saved step is still 1 and hint 6 belongs to step 2, so the tap must not count, although
    // one use would be enough to end it.
    game.Play("tap Counted");
    EXPECT_EQ(node->useCount, 0);
    SavedStep() = 2;
    node->EndShow();
    // A second end would carry the step from 3 to 4 and so pass over a hint. The rows 3 and 4 are
    // there to make room for such a mistake.
    node->EndShow();
    EXPECT_EQ(SavedStep(), 3);
}

TEST_F(Hint, AboutTheFightEndsAtOnceWhenThatIsWon) {
    Rows("step idControl", {"8 5", "9 6"});
    DTutorialManager::isTutorialPlay = DSystem::instance()->isWin = true;
    // With the fight won the hint is over within ShowMe itself, before a frame has run.
    EXPECT_FALSE(Show<TutorialNode>(5)->isShowing);
    // The end adds one to the saved step, 1 to 2, and does not go by the number 8 in the row.
    EXPECT_EQ(SavedStep(), 2);
}

TEST_F(Hint, StaysHiddenUntilItsSignalAndInThePause) {
    // A useCount of 2 lets the hint live through the one tap below.
    Rows("step idControl useCount isWaitSignalNPC", {"1 5 2 1"});
    const auto node = Show<TutorialNode>(5);
    // Runs a frame before it looks, since the hint follows the signal and the pause frame by
    // frame.
    const auto isSeen = [&] { return game.Frame(), Part(*node, "over").IsActive(); };
    EXPECT_FALSE(isSeen());
    // The signal is the idControl 5, not the step 1.
    DTutorialManager::stepNPCCanShow->push_back(5);
    EXPECT_TRUE(isSeen());
    game.Play("tap Counted");
    DSystem::instance()->isGamePaused = true;
    EXPECT_FALSE(isSeen());
    DSystem::instance()->isGamePaused = false;
    EXPECT_TRUE(isSeen());
    // The pause hides the hint but keeps its count.
    EXPECT_EQ(node->useCount, 1);
}

TEST_F(Hint, PutsItsTipWhereItsRowAndItsIdSay) {
    Rows("step idControl sideText", {"1 5 B", "12 6 TR", "3 7 X", "4 202 B", "5 205 L"});
    // The side text alone does not decide the place. Ids 5 and 202 both have B, yet at a width of
    // 1280 the tip lies at 90 for one and at 247.5 for the other. For 202 and 205 the width
    // matters too: at 960 the tip of 202 moves to -170, and that of 205 from 472 to 435. The
    // unknown side X leaves the tip at zero.
    const struct {
        int id;
        float screenWidth;
        engine::Vec2 tip;
    } cases[] = {{5, 1280, {0, 90}},    {6, 1280, {-236 * 1.2f, -45 * 2.4f}},
                 {7, 1280, {}},         {202, 1280, {0, 45 * 5.5f}},
                 {205, 1280, {472, 0}}, {202, 960, {0, -170}},
                 {205, 960, {435, 0}}};
    for (const auto& [id, screenWidth, tip] : cases) {
        // The size has to be set before the hint is shown, because the tip is placed for the
        // screen found then.
        engine::Screen::SetSize({screenWidth, 720});
        const auto node = Show<TutorialNode>(id);
        EXPECT_LT((Part(*node, "lbTip").Offset() - tip).Length(), 0.01f) << id;
        node->DestroyNow();
    }
}

TEST_F(Hint, GetsItsOverlayBackWithTheArrowAndWithoutTheTimer) {
    Rows("step idControl isShowNext showInSecond image stringTip",
         {"2 4 1 9 HintArrow twelve_signs", "3 6 0 0 HintArrow -"});
    // Hint 4 stands in the row of step 2, so the sequence is put there first.
    SavedStep() = 2;
    const auto first = Show<TutorialNodeNew>(4);
    const auto overlay = first->tutorialNodeUI;
    EXPECT_EQ(Part(*first, "textBG").Width(), 150);
    EXPECT_EQ(Part(*first, "textBGOutline").Width(), 320);
    game.Run(4.5f);
    // The arrow has gone by 4.5 seconds, so the kept overlay goes to the next hint with its arrow
    // switched off.
    EXPECT_FALSE(overlay->spImange->IsActive());
    first->DestroyNow();

    const auto second = Show<TutorialNode>(6);
    // Ten seconds are more than the 9 of the first row. A timer left over from the first hint
    // would close the overlay under the second one.
    game.Run(10);
    ASSERT_TRUE(second && second->tutorialNodeUI == overlay);
    EXPECT_TRUE(overlay->spImange->IsActive());
}

TEST_F(Hint, WithAFingerPulsesItsFrameAgainUnlessItHasNone) {
    Rows("step idControl isShowFinger", {"1 4 1", "2 38 1"});
    // The row asks for a finger here too, so it is the id 38 that goes without a frame.
    EXPECT_FALSE(Part(*Show<TutorialNodeNew>(38), "over").IsActive());
    const engine::SceneObject& frame = Part(*Show<TutorialNodeNew>(4), "over").Object();
    // At 4.8 seconds the frame is at rest, and at 5.1 it has grown beyond 1.2, so the pulse comes
    // again at about 5 seconds.
    game.Run(4.8f);
    EXPECT_FLOAT_EQ(frame.LocalScale().x, 1);
    game.Run(0.3f);
    EXPECT_GT(frame.LocalScale().x, 1.2f);
}

TEST_F(Hint, AnOverlayWithoutANodeMovesTheSequenceOnAndIsKept) {
    Rows("step idControl", {"1 5"});
    const auto overlay = DTutorialManager::CreateTutorialNodeOB();
    // Two clicks move the sequence on by one step, from 1 to 2.
    overlay->NextClick();
    overlay->NextClick();
    EXPECT_EQ(SavedStep(), 2);
    // The order of these two lines matters, as each call hands out an overlay. The first gets the
    // kept one back, and the second, with that one given away, gets another.
    EXPECT_EQ(DTutorialManager::CreateTutorialNodeOB(), overlay);
    EXPECT_NE(DTutorialManager::CreateTutorialNodeOB(), overlay);
}

TEST_F(Hint, OfTheSecondSequenceIgnoresTapsAndSkipsTwoSteps) {
    test::Fill<TutorialConfig>(ConfigManager::instance()->configTutorial2, "step idControl useCount",
                               {"1 201 1", "2 202 1", "3 203 1", "4 204 1", "5 205 1"});
    // Hint 202 leads from step 2 straight to 5, past 3 and 4, while the others go on by one.
    for (const auto& [id, next] : {std::pair{201, 2}, {202, 5}, {205, 6}}) {
        const auto node = Show<TutorialNode2>(id);
        game.Play("tap Counted\nwait 2 frames");
        // The row allows one use, so a tap that counted would have ended the hint by now.
        ASSERT_TRUE(node && *DTutorialManager::isTutorialPlay2);
        // Set for the last hint alone, because it leaves the button dead and the rounds before
        // still have to tap it.
        node->DisableColliderWhenDone = id == 205;
        node->EndShow();
        EXPECT_EQ(DSystem::instance()->userData->tutorialStep2, next);
    }
    ExpectAllFree();
    // The two sequences keep separate steps, so the first one has not moved.
    EXPECT_EQ(SavedStep(), 1);
    EXPECT_FALSE(engine::FindObject("Counted")->Get<engine::Button>()->IsInteractable());
}

TEST_F(Hint, ATriggerOutlastsItsTimerAndNeverComesAgain) {
    Rows("step idControl showInSecond", {"1 5 1"});
    const auto node = Show<TutorialNodeTrigger>(5);
    game.Run(3);
    // After 3 seconds the timer of 1 is long over. It marks the trigger as done but leaves it
    // there until the tap.
    ASSERT_TRUE(node && node->isShowDone);
    game.Play("tap Counted");
    ExpectAllFree();
    // A new trigger with an id that has been shown before removes itself soon after its start,
    // without ShowMe being called.
    const auto again = game.FromJson(R"({"TutorialNodeTrigger": {"idControl": 5}})");
    game.Run(0.1f);
    EXPECT_FALSE(again->Get<TutorialNodeTrigger>());
}

TEST_F(Hint, CompanionsDoTheirSmallParts) {
    Rows("step idControl", {"1 5"});
    const auto object =
        game.FromJson(R"({"TutorialAssist": {"goAssist": "Help"}, "TutorialNodeSniper": {"idControl": 5},
        "OneTimeShowComp": {"_prefKey": "seen"}, "children": [{"name": "Help"}]})");
    const auto help = object->Find("Help");
    game.Play("wait 2 frames\ncall TutorialNodeSniper.ShowMe");
    ExpectAllFree();
    // The three calls share the key seen. The first call with true still leaves the object
    // visible, false changes nothing, and the second call with true hides it.
    for (const auto& [disables, isShown] : {std::pair{true, true}, {false, true}, {true, false}}) {
        object->Get<OneTimeShowComp>()->SetActive(disables);
        EXPECT_EQ(object->IsActive(), isShown);
    }
    game.Frame();
    EXPECT_FALSE(help);
}

TEST_F(Hint, TheOlderViewLeavesOnlyItsNodeOpen) {
    const auto view = game.Add<QZ2TutorialView>();
    view->ShowNode(*QZ2TutorialNode::On(*engine::FindObject("Counted")));
    game.Play("wait 2 frames\ntap Counted");
    // The point near the corner lies away from the node, so a widget found there is the view's
    // cover. After HideNode nothing may catch touches there.
    EXPECT_TRUE(engine::Canvas::WidgetAt({5, 5}));
    view->HideNode();
    game.Frame();
    EXPECT_FALSE(engine::Canvas::WidgetAt({5, 5}));
}

TEST_F(Hint, AnIntroductionFliesUpToItsThingAndBack) {
    DSystem::instance()->SetLanguage();
    engine::BoxCollider& thing = *engine::FindObject("Brute")->Get<engine::BoxCollider>();
    engine::SceneObject& eye = engine::Camera::Main()->Object();
    // The collider's centre is relative to its object, so both are added to get the point the
    // camera flies to.
    const engine::Vec3 target = thing.Position() + thing.Centre();
    // From 10 away the flight stops at 6, from 4 at 3, and from 0.5 it goes all the way to the
    // target.
    for (const auto& [from, to] : {std::pair{10.0f, 6.0f}, {4.0f, 3.0f}, {0.5f, 0.0f}}) {
        eye.SetPosition(target - engine::Vec3{0, 0, from});
        engine::FindFirst<SimpleTutorialNodeOB>(true)->Init(thing, {SimpleTutorial::DogIntroduce});
        game.Run(0.6f);
        EXPECT_NEAR(Distance(eye.Position(), target), to, 0.01f);
        game.Play("tap covercollider\nwait 1 seconds");  // it only completes the text
        // The first tap must not end the introduction, so the time still stands.
        EXPECT_EQ(engine::Time::Scale(), 0);
        game.Play("tap covercollider");
        ExpectAllFree();
        // Checked after the second that ExpectAllFree runs, by which the camera has flown back to
        // where it started.
        EXPECT_NEAR(Distance(eye.Position(), target), from, 0.01f);
    }
}

TEST_F(Hint, AnIntroductionWithoutPagesDoesNotBegin) {
    // Init with a list that yields no pages must not take the time or the input, since no tap
    // would ever give them back.
    engine::FindFirst<SimpleTutorialNodeOBUI>(true)->Init(*engine::FindObject("Timed")->Get<engine::Box>(),
                                                          {SimpleTutorial::BatIntroduce});
    ExpectAllFree();
}

}  // namespace
