#pragma once

#include <cstdint>

#include "engine/core/describe.h"

namespace Orvale {

// A mission that the world map offers.
struct MisssionInfo {
    DESCRIBED_RECORD()
    static constexpr std::uint8_t kEnded = 255;  // as the icon

    int battleInfoID = 0;
    std::uint8_t iconID = 0;
    std::uint8_t idPosition = 0;

    MisssionInfo() = default;
    explicit MisssionInfo(int battleInfoID);  // where its battle takes place
};

}  // namespace Orvale
