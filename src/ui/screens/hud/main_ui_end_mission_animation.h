#pragma once

#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/time_scale_manager.h"

namespace Orvale {

// Shows the end of a battle: a slow motion if it is won, and in any case a banner that tells the outcome.
// ControlResult, the result screen, starts both.
class MainUIEndMissionAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetDefault();            // for a new battle: no banner, and the HUD shows all its parts
    void SlowMotionEndMission();  // after a win: the slow motion, with the banner at its end
    void PlayAnimEndMission();    // only the banner
    void OnSpeedUpAnimation();    // the player presses `btnSpeedUp`, to wait less on the result screen

    bool isEndSlowMotion = false;  // whether the slow motion runs; the result screen waits for its end
    engine::Ref<engine::Button> btnSpeedUp;

private:
    void OnDisable() override { EndSlowMotion(); }
    engine::Routine<> IE_SlowMotionEndMission();
    void EndSlowMotion();
    void ShowOutcome(bool isWin);  // the banner's text and colour, and a sound

    engine::Ref<engine::Image> img_BGEndMission, img_OverLay;  // the banner, and a shade over the battle
    engine::Ref<engine::Label> txt_EndMissionText;
    engine::Colour colorFailMission, colorCompleteMission;
    std::vector<engine::Ref<engine::SceneObject>> lst_DisableGO;  // parts of the HUD that a win hides
    engine::Ref<engine::SceneObject> crosshair;
    SlowMotion slowMotion;
};

}  // namespace Orvale
