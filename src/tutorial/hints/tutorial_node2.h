#pragma once

#include "tutorial/hints/tutorial_node.h"

namespace Orvale {

// A step of the second sequence. Only its owner ends it.
class TutorialNode2 : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void EndShow() override;
    void UpdateByTutorial() override {}
    void OnClick() override {}
    void OnRelease() override {}
    void OnDrag(engine::Vec2) override {}

    bool DisableColliderWhenDone = false;

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override { DTutorialManager::isTutorialPlay2 = plays; }
    ConfigTutorial& Table() const override;
    int& SavedStep() const override;
    int StepAfter(int step) const override { return step == 2 || step == 3 ? 5 : step + 1; }
    DTutorialManager::Nodes& Registry() const override { return *DTutorialManager::nodes2; }
    void StopTakingTouches();
};

}  // namespace Orvale
