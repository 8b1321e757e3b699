#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Buttons for developers on the loading screen before a battle, which introduces an enemy with hints. "Row"
// buttons step through the enemies of ConfigBeforeLoading, and "Text" buttons through the hints of an enemy.
class CheatLoadInBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowContain(bool show);  // shows or hides all these buttons
    void OnBtnCheatPreRow() { StepRow(-1); }
    void OnBtnCheatNextRow() { StepRow(1); }
    void OnBtnCheatPreText() { StepText(-1); }
    void OnBtnCheatNextText() { StepText(1); }

private:
    void OnEnable() override { ShowContain(true); }
    void StepRow(int direction);  // `direction` is 1 for the next, and -1 for the one before
    void StepText(int direction);

    // The buttons, and labels with the battle's number and the hint's number.
    engine::Ref<engine::SceneObject> Contain;
    engine::Ref<engine::Label> TxtRow, TxtText;
};

}  // namespace Orvale
