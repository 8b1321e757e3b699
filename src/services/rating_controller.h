#pragma once

#include "core/singleton.h"

namespace Orvale {

// Counts the wins after which the player will be asked for a rating. Nothing asks yet.
class RatingController : public Singleton<RatingController> {
public:
    int CounterWinMission = 0;
};

}  // namespace Orvale
