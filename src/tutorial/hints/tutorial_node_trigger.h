#pragma once

#include "tutorial/hints/hint_node.h"

namespace Orvale {

// Shown once to each player, with the camera held, until a node of this kind is touched.
class TutorialNodeTrigger : public HintNode {
    DESCRIBED(HintNode)
public:
    void ShowMe() override;
    void EndShow() override;
    void OnClick() override;
    void OnPress() override { OnClick(); }
    void OnRelease() override { OnClick(); }
    void OnDrag(engine::Vec2) override { OnClick(); }

    static inline engine::PerRun<bool> isShow;
    // The first of each id.
    static inline engine::PerRun<std::map<int, engine::Ref<TutorialNodeTrigger>>> nodes;

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override;
    bool WasEverShown() const;
};

}  // namespace Orvale
