#pragma once

#include "game/records/user_pass_data.h"

namespace Orvale {

// The season pass that raid bosses feed.
class UserRaidPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
};

}  // namespace Orvale
