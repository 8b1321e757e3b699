/*
 * Drives a flow, one step at a time. InitTutorial makes the step after the last finished one,
 * StartTutorial sets `isRun`, and from then on OnFrame counts down the step's delay and then runs
 * it until it is done. FinishStep notes its ID and goes on to the next. InitTutorial has to come
 * first, or the first frame finds no step and ends the flow.
 */
#include "unused/ui/framework/tutorial/tutorial_manager.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::Tutorial {

using UI::UISystem;

DESCRIBE(TutorialManager, tutorialFlow, IsRunning, IsFinished, SkipTutorial, GetLastTutorialFinish)

void TutorialManager::InitTutorial() {
    if (!tutorialFlow) {
        isRun = false;
        isFinished = true;
        return;
    }
    const TutorialData* next = tutorialFlow->GetStartTutorial();
    // If B was finished last and names C as its NextTutorial, C is made. If B is not in the flow
    // or names none, no step is made.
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
    if (const auto before = std::exchange(tutorial, nullptr)) before->Abort();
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
    const auto step = tutorial;  // what it does may end the flow
    if (!step) return EndFlow();
    // The step is kept, so a later StartTutorial goes on with it.
    if (!step->CheckStartCondition()) return StopRunning();
    // Asked anew each frame, since a step's answer can change with its state.
    SetBlock(step->IsBlockUIEvent());
    UISystem::GetViewManager()->EnableOSBackKey(false);
    if (delayTime > 0) {
        delayTime -= engine::Time::UnscaledDelta();
    } else {
        if (!step->IsRun()) step->Execute();
        step->Update();
    }
    // Update may have skipped or replaced the step, which must not be noted as finished then.
    if (step == tutorial && step->IsDone()) FinishStep();
}

void TutorialManager::FinishStep() {
    finishTutorial.push_back(tutorial->GetID());
    tutorialFactory->OnFinishTutorial(*this, *tutorial);
    NextTutorialStep();
    // After the last step `isRun` is still set: the next OnFrame finds no step, and EndFlow frees
    // the events and the back key.
    if (tutorial) return;
    isFinished = true;
    UISystem::GetViewManager()->SetTutorialRun(false);
}

void TutorialManager::NextTutorialStep() {
    // Taken out of the member first, or CreateTutorial would Abort a step that is already disposed
    // of.
    const auto step = std::exchange(tutorial, nullptr);
    if (!step) return;
    const std::string next = step->GetNextTutorialID();
    OnBeforeDisposeTutorial(*step);
    step->Dispose();
    if (const TutorialData* data = next.empty() ? nullptr : tutorialFlow->GetTutorialData(next))
        CreateTutorial(*data);
}

// ---- Ending early. Each way gives the screen back.

void TutorialManager::SkipTutorial() {
    EndFlow();
    isFinished = true;
}

void TutorialManager::AbortCurrentTutorial() {
    DropStep();
    // With this list empty, InitTutorial begins at the flow's start again.
    finishTutorial.clear();
}

void TutorialManager::Reset() {
    EndFlow();
    finishTutorial.clear();
    isFinished = false;
}

void TutorialManager::OnDestroy() {
    if (isRun && UISystem::GetViewManager()) SkipTutorial();
}

void TutorialManager::DropStep() {
    delayTime = 0;
    if (const auto step = std::exchange(tutorial, nullptr)) step->Abort();
}

void TutorialManager::StopRunning() {
    // Only the call that really ends a run gives the events and the back key back.
    if (!std::exchange(isRun, false)) return;
    UnBlockUIEvent();
    UISystem::GetViewManager()->EnableOSBackKey(true);
}

// A flow that is idle leaves the screen to the others.
void TutorialManager::EndFlow() {
    // Asked before DropStep, which empties `tutorial`.
    if (isRun || tutorial) UISystem::GetViewManager()->SetTutorialRun(false);
    DropStep();
    StopRunning();
}

void TutorialManager::SetBlock(bool block) {
    UI::ViewManager& views = *UISystem::GetViewManager();
    if (views.IsBlockEventForTutorial() != block) views.BlockEventForTutorial(block);
}

}  // namespace PimLibs::Tutorial
