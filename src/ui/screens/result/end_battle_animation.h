#pragma once

#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class PanelBattleResult;

// How the result on one panel comes in. Its steps all begin in one frame, and run side by side.
class EndBattleAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(PanelBattleResult& panel);
    void PlayMissionInfoEffect();
    void PlayMainRewardEffects();
    void PlayBonusRewardEffects();
    void PlayPromotionPackEffects();
    void PlayButtonClaim();
    void OnButtonSkip();

private:
    engine::Tween SlideIn(engine::SceneObject& object, float from) const;

    engine::Ref<engine::SceneObject> btnMoreInfo, listReward, imgTextBonus, bonusCell, promoPackName, WinVFX,
        LoseVFX;
    engine::Ref<engine::CanvasGroup> BGLeft, BGRight, rewardCanvas;
    engine::Ref<engine::Button> btnPurchase;
    engine::Ref<PanelBattleResult> panelResult;
    std::vector<engine::Tween> lstSequences;
};

}  // namespace Orvale
