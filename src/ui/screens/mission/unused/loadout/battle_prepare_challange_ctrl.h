#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

class ChallengeHintPanel;

// The switch of the challenge mode, which is never on offer, with the two pages that explain it.
class BattlePrepareChallangeCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup() { toggle->SetOnSilently(false); }
    void Hide();
    void CheckShowHint();
    void ShowHintPanel();
    void OnHintPanelClose();
    void OnCloseHint();
    void Close() { OnCloseHint(); }
    void ShowDeactiveText();  // once on a device

    std::function<void(int oldCash, int newCash)> onCashChange;
    bool modeAvailable = false, useChallengeValue = false;

private:
    void OnCreate() override;

    engine::Ref<engine::Toggle> toggle;
    engine::Ref<engine::SceneObject> toggleCheck, HintP2Obj;
    engine::Ref<ChallengeHintPanel> HintPanel;
    engine::Ref<engine::Button> ShowHintBtn, HintOkBtn, closeHintBtn;  // the last may be missing
};

}  // namespace Orvale
