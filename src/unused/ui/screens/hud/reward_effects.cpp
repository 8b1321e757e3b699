/*
 * Describes two reward components; the second adds a picture to the first.
 */
#include "unused/ui/screens/hud/reward_effects.h"

namespace Orvale {

DESCRIBE(RewardKeyUnlockEff, AppearTween, ActiveAppearTween)
DESCRIBE(RecieveRewardEff, RewardSprite)

}  // namespace Orvale
