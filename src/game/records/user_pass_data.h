#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// How far the player is in a season pass.
class UserPassData {
    DESCRIBED_RECORD()
public:
    int seasonId = 0;  // counts from 1; 0 before the first season
    int passTier = 1;
};

}  // namespace Orvale
