#pragma once

#include "tutorial/hints/tutorial_node.h"

namespace Orvale {

// A hint of the second sequence, which has a table and a saved step of its own. Clicks don't end this hint.
// Other code has to call EndShow.
class TutorialNode2 : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void EndShow() override;
    void UpdateByTutorial() override {}
    void OnClick() override {}
    void OnRelease() override {}
    void OnDrag(engine::Vec2) override {}

    // If true, the control takes no more touches once this hint or the whole sequence is over.
    bool DisableColliderWhenDone = false;

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override { DTutorialManager::isTutorialPlay2 = plays; }
    ConfigTutorial& Table() const override;
    int& SavedStep() const override;
    // The second sequence has no steps 3 and 4.
    int StepAfter(int step) const override { return step == 2 || step == 3 ? 5 : step + 1; }
    DTutorialManager::Nodes& Registry() const override { return *DTutorialManager::nodes2; }
    void StopTakingTouches();
};

}  // namespace Orvale
