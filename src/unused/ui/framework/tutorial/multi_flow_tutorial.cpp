/*
 * Starts and finds flows by their index in one list, while each TutorialManager runs its own
 * steps. InitTutorialFactory should come before StartTutorial, since a click step takes its
 * manager's factory when it is constructed.
 */
#include "unused/ui/framework/tutorial/multi_flow_tutorial.h"

#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "unused/ui/framework/tutorial/default_tutorial_factory.h"

namespace PimLibs::Tutorial {

DESCRIBE(MultiFlowTutorial, EnableTutorial, ListTutorialFlow)

namespace {
engine::PerRun<engine::Ref<MultiFlowTutorial>> latestFlows;
}

engine::Ref<MultiFlowTutorial> MultiFlowTutorial::Instance() { return *latestFlows; }

void MultiFlowTutorial::OnSceneStart() {
    *latestFlows = this;
    // With no flows, StartTutorial then returns before it looks up an index.
    if (ListTutorialFlow.empty()) EnableTutorial = false;
}

void MultiFlowTutorial::InitTutorialFactory() {
    for (const auto& flow : ListTutorialFlow) {
        // Empty places and flows without such a factory are passed over.
        const auto factory = flow ? flow->Get<DefaultTutorialFactory>() : nullptr;
        if (!factory) continue;
        flow->SetTutorialFactory(*factory);
        factory->Init();
    }
}

bool MultiFlowTutorial::StartTutorial(int flowID, const std::string& lastTutorialID) {
    if (!EnableTutorial) return false;
    // The index must lie within the list and its place must be filled.
    TutorialManager& flow = *GetTutorialFlow(flowID);
    // A flow that is already running is left where it is, and lastTutorialID is ignored.
    if (!flow.IsRunning()) {
        // An ID of nothing but spaces counts as none.
        if (!engine::Trim(lastTutorialID).empty()) flow.SetLastTutorialFinish(lastTutorialID);
        flow.InitTutorial();
        flow.StartTutorial();
    }
    return flow.GetCurrentTutorial() != nullptr;
}

engine::Ref<TutorialManager> MultiFlowTutorial::GetCurrentRunningTutorialManager() const {
    for (const auto& flow : ListTutorialFlow)
        if (EnableTutorial && flow && flow->IsRunning()) return flow;
    return nullptr;
}

int MultiFlowTutorial::GetTutorialFlowID(const TutorialManager& manager) const {
    // Compares the objects themselves, not their contents.
    for (int id = 0; id < GetNumTutorialFlow(); ++id)
        if (ListTutorialFlow[id].Get() == &manager) return id;
    return -1;
}

}  // namespace PimLibs::Tutorial
