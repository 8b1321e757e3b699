#include "ui/gift_reward_data.h"

#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

void GiftRewardData::Debug() const {
    CDebug::LogError(
        engine::Format(" reward {0} number {1} value {2} str {3}", RewardType, number, value, strValue));
}

}  // namespace Orvale
