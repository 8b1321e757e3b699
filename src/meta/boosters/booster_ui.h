#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// A booster's cell in the supply box.
class BoosterUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateData();
    void OnButtonWatchAdsClick();
    engine::Routine<> PlayUpgradeAnim(bool wasAtLastLevel);

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::Button> btnWatchAds;

private:
    void OnFrame() override { ShowTimeLeft(); }
    void ShowTimeLeft();
    void ShowButton();

    engine::Ref<engine::Image> imgBG, imgBooster, imgProgress;
    engine::Ref<engine::Label> txtLevel, txtDesc, txtValue, txtUpgradeProgress, txtStatus, txtRemainTime,
        txtRemainAds, txtOutOfBooster;
    engine::Ref<engine::SceneObject> remainTime, goNoServerTime, btnOutOfBooster, rays;
    engine::Ref<engine::CanvasParticles> particle;
};

}  // namespace Orvale
