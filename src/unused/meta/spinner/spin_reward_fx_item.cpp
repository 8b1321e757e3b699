/*
 * Switches a place's highlight and effect image together, then makes the image transparent after
 * DurationEff, whichever way they were switched.
 */
#include "unused/meta/spinner/spin_reward_fx_item.h"

namespace Orvale {

DESCRIBE(SpinRewardFxItem, HighlightPos, EffSprite, DurationEff)

void SpinRewardFxItem::ActiveHighlightEff(bool isActive) {
    HighlightPos->SetActive(isActive);
    EffSprite->SetActive(isActive);
    engine::Tween::Wait(*this, DurationEff).OnEnd([this] { DisableEff(); });
}

}  // namespace Orvale
