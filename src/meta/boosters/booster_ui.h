#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// The cell of a booster in the supply box, with its level, its charges and the button to claim it.
class BoosterUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateData();
    void OnButtonWatchAdsClick();  // claims the booster, free or for an ad
    // After a claim, fills the bar further. At the last level there is nothing to fill.
    engine::Routine<> PlayUpgradeAnim(bool wasAtLastLevel);

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::Button> btnWatchAds;  // also for the free claim

private:
    void OnFrame() override { ShowTimeLeft(); }
    void ShowTimeLeft();
    void ShowButton();

    engine::Ref<engine::Image> imgBG, imgBooster, imgProgress;
    engine::Ref<engine::Label> txtLevel, txtDesc, txtValue, txtUpgradeProgress, txtStatus, txtRemainTime,
        txtRemainAds, txtOutOfBooster;
    // `btnOutOfBooster` takes the place of `btnWatchAds` when no claim is left today.
    engine::Ref<engine::SceneObject> remainTime, goNoServerTime, btnOutOfBooster, rays;
    engine::Ref<engine::CanvasParticles> particle;
};

}  // namespace Orvale
