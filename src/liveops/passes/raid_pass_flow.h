#pragma once

#include "game/first_time_flag.h"

namespace Orvale {

// Introduces the raid's pass. There is none yet, so no introduction is due.
class RaidPassFlow {
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_raid_pass", [] { return false; }};
};

}  // namespace Orvale
