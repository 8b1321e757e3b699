#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Shows rewards that the player has been given. So far only gold, which flies into the top bar at once.
class RewardReceivedManager : public SingletonMono<RewardReceivedManager> {
    DESCRIBED(SingletonMono)
public:
    void AddGold(int amount, engine::Vec3 from, bool pending);
};

}  // namespace Orvale
