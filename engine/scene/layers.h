#pragma once

#include <cstdint>
#include <string_view>

#include "engine/data/value.h"

// Each scene object is on one of 32 layers. Masks of layers choose what a ray can hit and what a camera
// shows. The layers' names are in `assets/Layers.json`.
namespace engine {

int LayerNamed(std::string_view name);  // raises an error for an unknown name

struct LayerMask {
    std::uint32_t bits = ~0u;  // bit 3 stands for layer 3

    static constexpr LayerMask All() { return {}; }
    static constexpr LayerMask None() { return {0}; }
    // Takes the layers' numbers, or enumerators with these values.
    template <class... Layers>
    static constexpr LayerMask Of(Layers... layers) {
        return {(0u | ... | (1u << static_cast<int>(layers)))};
    }
    constexpr bool Contains(int layer) const { return (bits >> layer) & 1; }
    constexpr LayerMask operator|(LayerMask other) const { return {bits | other.bits}; }
    constexpr LayerMask operator~() const { return {~bits}; }
    constexpr bool operator==(const LayerMask&) const = default;
};

void ReadValue(LayerMask& field, const Value& value);  // from a list of layers, by name or number
Value WriteValue(const LayerMask& field);              // a list of the layers' numbers

}  // namespace engine
