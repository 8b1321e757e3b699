#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "ui/gift_reward_data.h"

namespace Orvale {

// The screen for gift codes. No template has it yet, so there is no Instance and no code is ever cached.
class GiftCodeEvent : public engine::Component {
public:
    using Cache = std::map<std::string, std::vector<GiftRewardData>>;

    static inline engine::Ref<GiftCodeEvent> Instance;

    // Rewards that were received and not yet granted, by code. The trade that grants them clears it.
    Cache& CacheGiftCode() { return _cacheGiftCode; }

private:
    Cache _cacheGiftCode;
};

}  // namespace Orvale
