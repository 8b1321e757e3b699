#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Below the screen before a battle: steps through its enemies and their hints.
class CheatLoadInBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowContain(bool show);
    void OnBtnCheatPreRow() { StepRow(-1); }
    void OnBtnCheatNextRow() { StepRow(1); }
    void OnBtnCheatPreText() { StepText(-1); }
    void OnBtnCheatNextText() { StepText(1); }

private:
    void OnEnable() override { ShowContain(true); }  // it comes and goes with that screen
    void StepRow(int direction);
    void StepText(int direction);

    engine::Ref<engine::SceneObject> Contain;
    engine::Ref<engine::Label> TxtRow, TxtText;
};

}  // namespace Orvale
