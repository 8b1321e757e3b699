#pragma once

#include "unused/ui/framework/tutorial/logic_tutorial_factory.h"

// Tutorials as data, on top of the view manager. The game's own (src/tutorial) don't use them; docs/hints.md
// shows one.
namespace PimLibs::Tutorial {

// Runs the steps of one flow, one after the other. The back key is dead meanwhile. It stores nothing.
class TutorialManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitTutorial();  // makes the step that follows the last finished one
    void StartTutorial();
    void SkipTutorial();  // it counts as finished
    void AbortCurrentTutorial();
    void Reset();

    Tutorial* CreateTutorial(const TutorialData& data);
    void NextTutorialStep();
    void BlockUIEvent() { SetBlock(true); }
    void UnBlockUIEvent() { SetBlock(false); }

    bool IsRunning() const { return isRun; }
    bool IsFinished() const { return isFinished; }
    Tutorial* GetCurrentTutorial() const { return tutorial.get(); }
    ITutorialFactory& GetTutorialFactory() const { return *tutorialFactory; }
    // It must outlive the steps.
    void SetTutorialFactory(ITutorialFactory& factory) { tutorialFactory = &factory; }

    const std::vector<std::string>& GetListTutorialFinished() const { return finishTutorial; }
    int GetNumFinishTutorial() const { return static_cast<int>(finishTutorial.size()); }
    std::string GetLastTutorialFinish() const { return finishTutorial.empty() ? "" : finishTutorial.back(); }
    void SetLastTutorialFinish(std::string id) { finishTutorial = {std::move(id)}; }

    engine::Ref<NodeData::TutorialFlowData> tutorialFlow;

protected:
    virtual void OnAfterCreateTutorial(Tutorial*) {}
    virtual void OnBeforeDisposeTutorial(Tutorial&) {}

private:
    void OnFrame() override;
    void OnDestroy() override;
    void FinishStep();
    void DropStep();
    void StopRunning();
    void EndFlow();
    static void SetBlock(bool block);

    LogicTutorialFactory logicFactory;
    ITutorialFactory* tutorialFactory = &logicFactory;
    std::shared_ptr<Tutorial> tutorial;
    bool isRun = false, isFinished = false;
    float delayTime = 0;
    std::vector<std::string> finishTutorial;
};

}  // namespace PimLibs::Tutorial
