#pragma once

#include <array>

namespace Orvale {

// The gacha box event.
class ELOGachaBoxController {
public:
    // Developers can try other rates, from common to mythical, in builds that aren't live.
    static bool& IsCheatRate();
    static std::array<float, 5>& CheatRateGachaBox();
};

}  // namespace Orvale
