#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace Orvale {

// A battle that the world map offers.
struct MisssionInfo {
    DESCRIBED_RECORD()
    static constexpr std::uint8_t kEnded = 255;  // in iconID, once the mission is over

    int battleInfoID = 0;
    std::uint8_t iconID = 0;
    std::uint8_t idPosition = 0;

    MisssionInfo() = default;
    explicit MisssionInfo(int battleInfoID);  // where its battle takes place
    MisssionInfo(int battleInfoID, int iconID, int idPosition)
        : battleInfoID(battleInfoID),
          iconID(static_cast<std::uint8_t>(iconID)),
          idPosition(static_cast<std::uint8_t>(idPosition)) {}

    void RecheckID();  // takes the position that the battle has now
    bool operator==(const MisssionInfo&) const = default;
};

}  // namespace Orvale
