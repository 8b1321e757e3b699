#pragma once

#include <vector>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/time_scale_manager.h"

namespace Orvale {

// The end of a battle: the slow motion after a win, and the banner that tells the outcome.
class MainUIEndMissionAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetDefault();
    void SlowMotionEndMission();  // with the banner
    void PlayAnimEndMission();
    void OnSpeedUpAnimation();

    bool isEndSlowMotion = false;  // while it runs
    engine::Ref<engine::Button> btnSpeedUp;

private:
    void OnDisable() override { EndSlowMotion(); }
    engine::Routine<> IE_SlowMotionEndMission();
    void EndSlowMotion();
    void ShowOutcome(bool isWin);

    engine::Ref<engine::Image> img_BGEndMission, img_OverLay;
    engine::Ref<engine::Label> txt_EndMissionText;
    engine::Colour colorFailMission, colorCompleteMission;
    std::vector<engine::Ref<engine::SceneObject>> lst_DisableGO;
    engine::Ref<engine::SceneObject> crosshair;
    SlowMotion slowMotion;
};

}  // namespace Orvale
