#pragma once

#include <array>
#include <utility>
#include <vector>

#include "core/singleton.h"

namespace Orvale {

// What the player has bought and claimed of the tower's pass. It is not sold yet, so nothing is stored.
class TowerPassController : public Singleton<TowerPassController> {
public:
    using Claimed = std::array<bool, 3>;  // the rewards of one, two and three stars
    static constexpr std::pair<int, int> Phase1{1, 50}, Phase2{51, 100};  // floors

    TowerPassController();
    ~TowerPassController();

    bool Unlock2Stars = false, Unlock3Stars = false, Unlock2StarsPhase2 = false, Unlock3StarsPhase2 = false;
    std::vector<Claimed> ClaimedRewards;  // by floor
};

}  // namespace Orvale
