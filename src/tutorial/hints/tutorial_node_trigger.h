#pragma once

#include "tutorial/hints/hint_node.h"

namespace Orvale {

// A hint that each player sees only once. The player can't turn the camera while it shows. A touch on the
// hint's object ends it.
class TutorialNodeTrigger : public HintNode {
    DESCRIBED(HintNode)
public:
    void ShowMe() override;
    void EndShow() override;
    void OnClick() override;
    void OnPress() override { OnClick(); }
    void OnRelease() override { OnClick(); }
    void OnDrag(engine::Vec2) override { OnClick(); }

    static inline engine::PerRun<bool> isShow;  // whether any hint of this kind shows, and holds the camera
    // The hints of this kind, by `idControl`. Of several hints with the same id, only the first is listed.
    static inline engine::PerRun<std::map<int, engine::Ref<TutorialNodeTrigger>>> nodes;

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override;
    bool WasEverShown() const;
};

}  // namespace Orvale
