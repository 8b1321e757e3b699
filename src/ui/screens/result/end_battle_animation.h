#pragma once

#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class PanelBattleResult;

// The entrance of PanelBattleResult, the other layout of the result screen. Each Play function animates one
// part of the panel. All are called in the same frame, so the order in which the parts appear comes from the
// waits at their starts.
class EndBattleAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(PanelBattleResult& panel);
    void PlayMissionInfoEffect();     // for the title and the lines below it
    void PlayMainRewardEffects();     // for what the battle has paid
    void PlayBonusRewardEffects();    // for what an ad would add
    void PlayPromotionPackEffects();  // for the offer in the left column, even if it is no pack
    void PlayButtonClaim();           // for the button that leaves the screen
    void OnButtonSkip();              // speeds up what is still running

private:
    // `from` is the distance to the resting place at the start: pixels to the right, or to the left if it is
    // negative.
    engine::Tween SlideIn(engine::SceneObject& object, float from) const;

    // `bonusCell` shows the bonus for an ad. `WinVFX` and `LoseVFX` are the particles around the title.
    engine::Ref<engine::SceneObject> btnMoreInfo, listReward, imgTextBonus, bonusCell, promoPackName, WinVFX,
        LoseVFX;
    engine::Ref<engine::CanvasGroup> BGLeft, BGRight, rewardCanvas;
    engine::Ref<engine::Button> btnPurchase;
    engine::Ref<PanelBattleResult> panelResult;
    std::vector<engine::Tween> lstSequences;  // the tweens, one for each Play function that has been called
};

}  // namespace Orvale
