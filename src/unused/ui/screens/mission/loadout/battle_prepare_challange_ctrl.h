#pragma once

#include <functional>

#include "engine/ui/widgets.h"
#include "unused/ui/screens/mission/challenge_hints.h"

namespace Orvale {

// The switch of the challenge mode, which is never on offer, with the two pages that explain it.
class BattlePrepareChallangeCtrl : public ChallengeHints {
    DESCRIBED(ChallengeHints)
public:
    void Setup() { toggle->SetOnSilently(false); }
    void Hide();
    void CheckShowHint() { ShowHintIfNew(); }
    void ShowDeactiveText();  // once on a device

    std::function<void(int oldCash, int newCash)> onCashChange;
    bool useChallengeValue = false;

private:
    void OnCreate() override;

    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::SceneObject> toggleCheck;
    engine::Ref<engine::Button> ShowHintBtn, HintOkBtn, closeHintBtn;  // the last may be missing
};

}  // namespace Orvale
