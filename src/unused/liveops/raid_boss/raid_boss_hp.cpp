/*
 * Turns a share of health into the fill and the two colours of the topmost visible layer of the
 * bar, and remembers the last layer to tell when the colours change.
 */
#include "unused/liveops/raid_boss/raid_boss_hp.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace Orvale {

// The share must lie between 0 and 1, as a larger one would index past the table. At 0.75, filled
// is 4.5, so index is 5: colour 5 is half full over colour 4.
RaidBossHP::Layer RaidBossHP::GetColor(float rawPercent) {
    static constexpr std::array kLayers = {0x262629, 0xF90D1D, 0xC49D28, 0xC900FF,
                                           0xFFF700, 0x002BFF, 0x2FFF00};
    const float filled = static_cast<float>(kLayers.size() - 1) * rawPercent;
    const int index = static_cast<int>(std::ceil(filled));
    const float rest = std::fmod(filled, 1.0f);
    // At 0.5, filled is exactly 3 and the rest is 0, yet layer 3 is full, so it counts as 1. Only
    // no health at all gives an empty layer.
    const float percent = rest == 0 && rawPercent > 0 ? 1 : rest;
    // While the layer stays the same, only the percentage counts; the black colours are fillers to
    // be ignored when hasChanged is false.
    if (index == std::exchange(lastIdx, index))
        return {false, percent, engine::Colour::Hex(0x000000), engine::Colour::Hex(0x000000)};
    return {true, percent, engine::Colour::Hex(kLayers[static_cast<std::size_t>(std::max(index - 1, 0))]),
            engine::Colour::Hex(kLayers[static_cast<std::size_t>(index)])};
}

}  // namespace Orvale
