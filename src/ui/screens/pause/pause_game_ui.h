#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// The pause menu of a battle. The player can go on, change the settings or give the battle up.
class PauseGameUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Event<bool>& OnShowUI();  // true: the menu shows; false: it hides

    // Show and Hide don't open or close the menu: they run when it has appeared, and before it disappears.
    // Show silences the battle and hides its HUD. OnButtonResumeClick brings both back. Show and Hide also
    // set the picture's resolution.
    void Show();
    void Hide();
    void Exit();  // gives the battle up without asking, and returns to the map

private:
    void OnSceneStart() override { InitVersion(); }
    void OnEnable() override { Show(); }
    void OnDestroy() override { Hide(); }

    void OnButtonResumeClick();
    void OnButtonSettingClick();
    void OnButtonExitClick();  // asks the player before Exit

    void InitVersion();
    void SetupUI();    // writes which battle is paused
    void EndBattle();  // a step of Exit: stops the battle, saves, and starts to load the map

    engine::Ref<engine::Label> txtVersionNumber, txtBuildNumber, txtScene, txtDifficulty;
    std::string _mapTxt;  // the name of the battle's place, in capitals
};

}  // namespace Orvale
