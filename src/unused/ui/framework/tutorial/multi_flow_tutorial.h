#pragma once

#include "unused/ui/framework/tutorial/tutorial_manager.h"

namespace PimLibs::Tutorial {

// Several flows side by side, by their place in the list.
class MultiFlowTutorial : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<MultiFlowTutorial> Instance();  // the one that started last

    void InitTutorialFactory();  // each flow with a DefaultTutorialFactory beside it draws with that
    // Goes on behind this step; without one from the start. False when there is no step to go on with.
    bool StartTutorial(int flowID, const std::string& lastTutorialID);
    bool HasRunningTutorial() const { return static_cast<bool>(GetCurrentRunningTutorialManager()); }
    engine::Ref<TutorialManager> GetCurrentRunningTutorialManager() const;

    int GetNumTutorialFlow() const { return static_cast<int>(ListTutorialFlow.size()); }
    const engine::Ref<TutorialManager>& GetTutorialFlow(int id) const { return ListTutorialFlow.at(id); }
    int GetTutorialFlowID(const TutorialManager& manager) const;  // -1 for a stranger

    bool EnableTutorial = true;

private:
    void OnSceneStart() override;

    std::vector<engine::Ref<TutorialManager>> ListTutorialFlow;
};

}  // namespace PimLibs::Tutorial
