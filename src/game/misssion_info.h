#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace Orvale {

// A mission on the world map: its battle, its icon and its place.
struct MisssionInfo {
    DESCRIBED_RECORD()
    static constexpr std::uint8_t kEnded = 255;  // the iconID of a mission that is over

    int battleInfoID = 0;
    std::uint8_t iconID = 0;
    std::uint8_t idPosition = 0;

    MisssionInfo() = default;
    explicit MisssionInfo(int battleInfoID);  // takes the place from the battle's row of the table
    MisssionInfo(int battleInfoID, int iconID, int idPosition)
        : battleInfoID(battleInfoID),
          iconID(static_cast<std::uint8_t>(iconID)),
          idPosition(static_cast<std::uint8_t>(idPosition)) {}

    void RecheckID();  // updates the place, which depends on the chosen mission type
    bool operator==(const MisssionInfo&) const = default;
};

}  // namespace Orvale
