#pragma once

#include "game/first_time_flag.h"

namespace Orvale {

// Introduces the tower's pass. There is none yet, so it is never introduced.
class TowerPassFlow {
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_tower_pass"};
};

}  // namespace Orvale
