// The framework's tutorial flows. tests/tutorial/hints_test.cpp plays a whole one.
#include "engine/ui/widgets.h"
#include "event_log.h"
#include "screens.h"
#include "unused/ui/framework/tutorial/multi_flow_tutorial.h"
#include "unused/ui/framework/tutorial/steps/do_nothing_tutorial.h"
#include "unused/ui/framework/tutorial/steps/wait_view_end_tutorial.h"

namespace {

using namespace PimLibs::Tutorial;
using Orvale::ViewLayerType;
using Ids = std::vector<std::string>;
const std::string kScreen = "Prefab/Unused/Hints/Screen";

struct Flows : Orvale::test::Screens {
    engine::Ref<MultiFlowTutorial> host = game.FromJson(R"({"MultiFlowTutorial": {"ListTutorialFlow": ["."]},
        "TutorialManager": {"tutorialFlow": "Prefab/Unused/Hints/Flow"}, "DefaultTutorialFactory": {
          "HolePrefab": "Prefab/UI/Tutorial/TutorialHole", "DialogPrefab": "Prefab/UI/Tutorial/TutorialDialog"}})")
                                              ->Get<MultiFlowTutorial>();
    // Has to stay below the host, since members are set up in the order in which they are
    // declared.
    TutorialManager& flow = *host->GetTutorialFlow(0);

    // The flow from the prefab loses its own steps, so that each test adds just those it needs.
    // All of them begin at "a".
    Flows() {
        host->InitTutorialFactory();
        flow.tutorialFlow->Clear();
        flow.tutorialFlow->SetStartTutorial("a");
    }
    // Adds a step and returns it, so that a test can set more on it before the start. An empty
    // next step ends the flow.
    TutorialData& Step(const std::string& id, const std::string& type, const std::string& next = "",
                       const std::map<std::string, std::string>& parameters = {}) {
        TutorialData& step = flow.tutorialFlow->AddTutorial(id, type, id);
        step.NextTutorial = next;
        for (const auto& [key, value] : parameters) step.SetData(key, value);
        return step;
    }
    // Lets the game run for a second before it looks, so it also gives steps the time to play to
    // their end. Only then must nothing be blocked or running any more.
    bool IsAllFree() {
        game.Run(1);
        return !views->IsBlockEvent() && !views->IsBlockEventForTutorial() && views->IsEnableOSBackKey() &&
               !views->IsTutorialRun() && !host->HasRunningTutorial();
    }
};

TEST_F(Flows, GoOnBehindTheLastStepAndRunAgainOnlyAfterAReset) {
    Step("a", "ActionTutorialNode", "b");
    Step("b", "WaitViewNode", "c");
    // No step has this name. The flow takes that for its end and counts as finished.
    Step("c", "ClickButtonNode", "missing");
    EXPECT_TRUE(host->StartTutorial(0, "a"));
    EXPECT_TRUE(IsAllFree() && flow.IsFinished());
    EXPECT_EQ(flow.GetListTutorialFinished(), (Ids{"a", "b", "c"}));

    // The start says yes, but step b has been finished before, so nothing runs until the flow is
    // reset.
    EXPECT_TRUE(host->StartTutorial(0, "b"));
    EXPECT_FALSE(flow.IsRunning());
    flow.Reset();
    EXPECT_TRUE(IsAllFree());
    // A blank name stands for the start step, here "a".
    host->StartTutorial(0, " ");
    EXPECT_EQ(flow.GetCurrentTutorial()->GetID(), "a");
    EXPECT_TRUE(IsAllFree() && flow.IsFinished());
}

TEST_F(Flows, ThatCannotBeginHoldNothing) {
    // No step can be made of this type, so the start says no. It must not leave the screen
    // blocked, and the flow doesn't count as finished.
    Step("a", "Unknown");
    EXPECT_FALSE(host->StartTutorial(0, ""));
    EXPECT_TRUE(IsAllFree() && !flow.IsFinished());

    const auto empty = game.Add<MultiFlowTutorial>();
    game.Frame();
    EXPECT_FALSE(empty->StartTutorial(0, ""));
    EXPECT_EQ(empty->GetTutorialFlowID(flow), -1);
}

TEST_F(Flows, AStepWaitsForItsDelayRunsItsScriptsAndEndsWithTheirError) {
    Orvale::test::EventLog log;
    TutorialData& step = Step("a", "ActionTutorialNode");
    // The delay holds back even the OnInit scripts, so after 1.9 seconds there are no events yet.
    // The blocking doesn't wait: events and the back key are held from the start.
    step.DelayTime = 2;
    step.BlockUIEvent = true;
    step.SetList("OnInit", {"PostEvent|eventName=in;eventParam="});
    // No such action exists. The error must not keep the step from ending, and its OnDispose
    // script still has to run.
    step.SetList("Action", {"Dance"});
    step.SetList("OnDispose", {"PostEvent|eventName=out;eventParam="});
    host->StartTutorial(0, "");
    game.Run(1.9f);
    EXPECT_EQ(log.Take(), "");
    EXPECT_TRUE(views->IsBlockEventForTutorial() && !views->IsEnableOSBackKey());
    game.ExpectError("error! Dance");
    EXPECT_TRUE(IsAllFree() && flow.IsFinished());
    EXPECT_EQ(log.Take(), "ViewGraph in() ViewGraph out() ");
}

TEST_F(Flows, StepsWaitForTheirViewOnTheirOwnLayer) {
    const TutorialData& data = Step("a", "WaitViewNode", "", {{"View", kScreen}, {"Layer", "Top"}});
    // Made by hand and not by the flow, so it only watches. It is done when the view has been on
    // its layer and is gone again.
    WaitViewEndTutorial end(flow, data);
    host->StartTutorial(0, "");
    // On Main the view is on the wrong layer and must satisfy neither step. On Top it finishes the
    // waiting step, and replacing it there finishes the other.
    for (const ViewLayerType layer : {ViewLayerType::Main, ViewLayerType::Top}) {
        views->PushView(kScreen, layer);
        game.Run(0.1f);
        EXPECT_EQ(flow.IsFinished(), layer == ViewLayerType::Top);
        EXPECT_FALSE(end.IsDone());
        views->ChangeView("UI/Message/Message", layer);
    }
    EXPECT_TRUE(end.IsDone());
}

TEST_F(Flows, AStepThatMayNotBeginStaysAndFreesTheScreen) {
    struct Unready : DoNothingTutorial {
        using DoNothingTutorial::DoNothingTutorial;
        bool CheckStartCondition() const override { return false; }
    };
    // Gives the same unready step for any type, which is why the type below can be empty.
    struct Factory final : ITutorialFactory {
        std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager,
                                                 const TutorialData& data) override {
            return std::make_shared<Unready>(manager, data);
        }
    } factory;
    flow.SetTutorialFactory(factory);
    Step("a", "");
    host->StartTutorial(0, "");
    game.Run(0.1f);
    // Neither running nor finished: the step stays the current one without holding the screen,
    // until SkipTutorial clears it away.
    EXPECT_FALSE(flow.IsRunning() || flow.IsFinished() || views->IsBlockEventForTutorial());
    EXPECT_TRUE(flow.GetCurrentTutorial());
    flow.SkipTutorial();
    EXPECT_TRUE(IsAllFree());
}

TEST_F(Flows, AClickStepShowsWhatItsParametersSayAndLeavesNothingBehind) {
    // Each case gives ShowMessage, MessagePos and ArrowPos, then the dialog and the arrow
    // expected. Unknown places fall back to the right: Num gives RDialog and nowhere gives ArrowR.
    // Custom places show none of the named parts. The last case has "true" in small letters, which
    // doesn't count as True, so even LeftTop brings no dialog.
    const std::string cases[][5] = {{"True", "LeftTop", "Left", "LDialog", "ArrowL"},
                                    {"True", "RightBottom", "Up", "RBDialog", "ArrowU"},
                                    {"True", "Num", "nowhere", "RDialog", "ArrowR"},
                                    {"True", "Custom2", "Down", "", "ArrowD"},
                                    {"true", "LeftTop", "Custom3", "", ""}};
    views->PushView(kScreen, ViewLayerType::Main);
    for (const auto& [shows, messageAt, arrowAt, box, arrow] : cases) {
        // Each pass makes a step with the same name, so the one before has to go first.
        flow.tutorialFlow->Clear();
        flow.tutorialFlow->SetStartTutorial("a");
        Step("a", "ClickButtonNode", "",
             {{"View", kScreen},
              {"Presenter", "First"},
              {"ShowMessage", shows},
              {"Message", "Tap"},
              {"MessagePos", messageAt},
              {"ShowArrow", "True"},
              {"ArrowPos", arrowAt}});
        host->StartTutorial(0, "");
        game.Run(0.5f);
        // The names of the visible parts in the order of the children, dialog before arrow: the
        // first case gives "LDialogArrowL".
        std::string shown;
        for (const engine::SceneObject* part : views->GetTutorialLayer(2).Object->Children()[0]->Children())
            if (part->IsActive()) shown += part->Name();
        EXPECT_EQ(shown, box + arrow);

        // Ends the step without the click it waits for. The button that it pointed at must be back
        // in its place and usable, and nothing may remain on the tutorial layer.
        flow.NextTutorialStep();
        EXPECT_TRUE(IsAllFree());
        EXPECT_EQ(views->GetTutorialLayer(1).Object->ChildCount(), 0);
        EXPECT_TRUE(engine::FindObject("First")->Get<engine::Button>()->IsInteractable());
    }
}

}  // namespace
