#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// Lies over a battle that stands still: go on, change the settings, or give up.
class PauseGameUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Event<bool>& OnShowUI();

    void Show();
    void Hide();
    void Exit();  // gives the battle up

private:
    void OnSceneStart() override { InitVersion(); }
    void OnEnable() override { Show(); }
    void OnDestroy() override { Hide(); }

    void OnButtonResumeClick();
    void OnButtonSettingClick();
    void OnButtonExitClick();

    void InitVersion();
    void SetupUI();
    void EndBattle();

    engine::Ref<engine::Label> txtVersionNumber, txtBuildNumber, txtScene, txtDifficulty;
    std::string _mapTxt;
};

}  // namespace Orvale
