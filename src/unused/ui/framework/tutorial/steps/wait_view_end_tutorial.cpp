/*
 * Listens to the view manager from construction on and is done once a view with its layer and path
 * is popped.
 */
#include "unused/ui/framework/tutorial/steps/wait_view_end_tutorial.h"

#include "ui/framework/ui_system.h"

namespace PimLibs::Tutorial {

WaitViewEndTutorial::WaitViewEndTutorial(TutorialManager& manager, const TutorialData& data)
    : Tutorial(manager, data), viewManager(UI::UISystem::GetViewManager()) {
    // Without a path there is nothing to wait for.
    isDone = viewPath.empty();
    viewManager->AddViewStateListener(*this);
}

void WaitViewEndTutorial::Dispose() {
    StopListening();
    Tutorial::Dispose();
}

void WaitViewEndTutorial::StopListening() {
    // Runs on Dispose and again in the destructor, so removing a listener twice must do no harm.
    if (viewManager) viewManager->RemoveViewStateListener(*this);
}

void WaitViewEndTutorial::OnPopView(UI::View& view) {
    // Once true it stays true, whatever is popped later.
    isDone |= view.GetLayerType() == viewLayer && view.GetPath() == viewPath;
}

}  // namespace PimLibs::Tutorial
