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
    std::uint8_t idPosition = 0;  // the mission's place on the map

    MisssionInfo() = default;
    explicit MisssionInfo(int battleInfoID);  // takes the place from the battle's row of the table
    MisssionInfo(int battleInfoID, int iconID, int idPosition)
        : battleInfoID(battleInfoID),
          iconID(static_cast<std::uint8_t>(iconID)),
          idPosition(static_cast<std::uint8_t>(idPosition)) {}

    // Takes the place again from the battle's row. DSystem::GetConfigByID looks for the row in the table of
    // the chosen mission type.
    void RecheckID();
    bool operator==(const MisssionInfo&) const = default;
};

}  // namespace Orvale
