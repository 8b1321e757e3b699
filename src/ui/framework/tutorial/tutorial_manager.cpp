/*
 * Runs a tutorial flow step by step. InitTutorial picks the first step from what was finished
 * before, StartTutorial switches the flow on, and OnFrame then drives the current step until it is
 * done and FinishStep replaces it by the next. `tutorial` is the current step and is null when
 * there is none; `isRun` says that the flow holds the screen, and `isFinished` that it should not
 * start again. MultiFlowTutorial chooses between several such flows and hands them their
 * factories.
 */
#include "ui/framework/tutorial/tutorial_manager.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "ui/framework/tutorial/default_tutorial_factory.h"
#include "ui/framework/ui_system.h"

namespace PimLibs::Tutorial {

using UI::UISystem;

DESCRIBE(TutorialManager, tutorialFlow, IsRunning, IsFinished, SkipTutorial, GetLastTutorialFinish)
DESCRIBE(MultiFlowTutorial, EnableTutorial, ListTutorialFlow)

namespace {
engine::PerRun<engine::Ref<MultiFlowTutorial>> latestFlows;
}

void TutorialManager::InitTutorial() {
    if (!tutorialFlow) {
        isRun = false;
        isFinished = true;
        return;
    }
    const TutorialData* next = tutorialFlow->GetStartTutorial();
    // Goes on after the step that was finished last: if that was A and its NextTutorial is B, the
    // flow begins at B. If A is unknown or has no next step, no step is created.
    if (!finishTutorial.empty()) {
        const TutorialData* last = tutorialFlow->GetTutorialData(finishTutorial.back());
        next =
            last && !last->NextTutorial.empty() ? tutorialFlow->GetTutorialData(last->NextTutorial) : nullptr;
    }
    if (next) CreateTutorial(*next);
}

void TutorialManager::StartTutorial() {
    UISystem::GetViewManager()->SetTutorialRun(true);
    if (isFinished) return;
    BlockUIEvent();
    isRun = true;
}

Tutorial* TutorialManager::CreateTutorial(const TutorialData& data) {
    // Null if the factory doesn't know the type of the step. Coming from FinishStep, this ends the
    // flow.
    tutorial = tutorialFactory->CreateTutorial(*this, data);
    OnAfterCreateTutorial(tutorial.get());
    if (tutorial && tutorial->EnableDelayStart()) {
        delayTime = data.DelayTime;
        if (delayTime > 0)
            engine::log::Info(engine::Format("Delay tutorial {0} in {1}s", data.ID, delayTime));
    }
    return tutorial.get();
}

void TutorialManager::OnFrame() {
    if (!isRun) return;
    // This copy keeps the step alive while its own Update may drop or replace `tutorial`.
    const auto step = tutorial;  // what it does may end the flow
    if (!step || !step->CheckStartCondition()) return StopRunning();
    SetBlock(step->IsBlockUIEvent());
    UISystem::GetViewManager()->EnableOSBackKey(false);
    // With a delay of 1 s and frames of 0.4 s, three frames count down to -0.2, and the step is
    // executed in the fourth.
    if (delayTime > 0) {
        delayTime -= engine::Time::UnscaledDelta();
    } else {
        if (!step->IsRun()) step->Execute();
        step->Update();
    }
    // If the step was dropped or replaced meanwhile, it must not be finished, because FinishStep
    // works on `tutorial`.
    if (step == tutorial && step->IsDone()) FinishStep();
}

void TutorialManager::FinishStep() {
    // The ID is stored first, so the flow already counts the step as finished when the factory is
    // told.
    finishTutorial.push_back(tutorial->GetID());
    tutorialFactory->OnFinishTutorial(*this, *tutorial);
    NextTutorialStep();
    if (tutorial) return;
    // `isRun` is still set here. The next OnFrame finds no step and calls StopRunning, which gives
    // back the touches and the back key.
    isFinished = true;
    UISystem::GetViewManager()->SetTutorialRun(false);
}

void TutorialManager::NextTutorialStep() {
    const auto step = std::exchange(tutorial, nullptr);
    if (!step) return;
    // Read before the step is disposed of, since the lookup below needs it.
    const std::string next = step->GetNextTutorialID();
    OnBeforeDisposeTutorial(*step);
    step->Dispose();
    if (const TutorialData* data = next.empty() ? nullptr : tutorialFlow->GetTutorialData(next))
        CreateTutorial(*data);
}

// ---- Ending early. Each way gives the screen back.

void TutorialManager::SkipTutorial() {
    DropStep();
    StopRunning();
    // Keeps StartTutorial from running the flow again until Reset.
    isFinished = true;
}

void TutorialManager::AbortCurrentTutorial() {
    DropStep();
    // With no finished steps left, InitTutorial begins at the start of the flow again. A running
    // flow stops in its next frame, because it has no step.
    finishTutorial.clear();
}

void TutorialManager::Reset() {
    AbortCurrentTutorial();
    StopRunning();
    isFinished = false;
}

void TutorialManager::OnDestroy() {
    // The view manager is tested because StopRunning uses it, and it may be gone by now.
    if (isRun && UISystem::GetViewManager()) SkipTutorial();
}

void TutorialManager::DropStep() {
    delayTime = 0;
    // `tutorial` is already null while Abort runs, so a call back into the manager doesn't meet
    // the dropped step.
    if (const auto step = std::exchange(tutorial, nullptr)) step->Abort();
}

void TutorialManager::StopRunning() {
    // A flow that isn't running changes nothing, so this can be called repeatedly without freeing
    // a screen that it doesn't hold.
    if (!std::exchange(isRun, false)) return;
    UnBlockUIEvent();
    UISystem::GetViewManager()->EnableOSBackKey(true);
    UISystem::GetViewManager()->SetTutorialRun(false);
}

void TutorialManager::SetBlock(bool block) {
    UI::ViewManager& views = *UISystem::GetViewManager();
    // OnFrame calls this in each frame of a running step, so the view manager is told of changes
    // alone.
    if (views.IsBlockEventForTutorial() != block) views.BlockEventForTutorial(block);
}

// ---- Several flows

engine::Ref<MultiFlowTutorial> MultiFlowTutorial::Instance() { return *latestFlows; }

void MultiFlowTutorial::OnSceneStart() {
    *latestFlows = this;
    if (ListTutorialFlow.empty()) EnableTutorial = false;
}

void MultiFlowTutorial::InitTutorialFactory() {
    for (const auto& flow : ListTutorialFlow) {
        const auto factory = flow ? flow->Get<DefaultTutorialFactory>() : nullptr;
        // A flow without this component keeps the factory that it has.
        if (!factory) continue;
        flow->SetTutorialFactory(*factory);
        factory->Init();
    }
}

bool MultiFlowTutorial::StartTutorial(int flowID, const std::string& lastTutorialID) {
    if (!EnableTutorial) return false;
    // `flowID` must belong to a flow in the list. A flow that is already running is not restarted,
    // and `lastTutorialID` is then ignored.
    TutorialManager& flow = *GetTutorialFlow(flowID);
    if (!flow.IsRunning()) {
        if (!engine::Trim(lastTutorialID).empty()) flow.SetLastTutorialFinish(lastTutorialID);
        flow.InitTutorial();
        flow.StartTutorial();
    }
    // False if the flow had no step left to begin with.
    return flow.GetCurrentTutorial() != nullptr;
}

engine::Ref<TutorialManager> MultiFlowTutorial::GetCurrentRunningTutorialManager() const {
    for (const auto& flow : ListTutorialFlow)
        if (EnableTutorial && flow && flow->IsRunning()) return flow;
    return nullptr;
}

int MultiFlowTutorial::GetTutorialFlowID(const TutorialManager& manager) const {
    for (int id = 0; id < GetNumTutorialFlow(); ++id)
        if (ListTutorialFlow[id].Get() == &manager) return id;
    return -1;
}

}  // namespace PimLibs::Tutorial
