#include "ui/screens/hud/unused/reward_effects.h"

namespace Orvale {

DESCRIBE(RewardKeyUnlockEff, AppearTween, ActiveAppearTween)
DESCRIBE(RecieveRewardEff, RewardSprite)

}  // namespace Orvale
