#pragma once

#include "game/records/user_pass_data.h"

namespace Orvale {

// The season pass that daily quests feed.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
};

}  // namespace Orvale
