#pragma once

#include <cstdint>
#include <string_view>

#include "engine/data/value.h"

// The 32 layers of scene objects: what a cast may hit, what a camera shows. Data names them as the file
// `assets/Layers.json` does.
namespace engine {

int LayerNamed(std::string_view name);  // raises an error for an unknown name

struct LayerMask {
    std::uint32_t bits = ~0u;

    static constexpr LayerMask All() { return {}; }
    static constexpr LayerMask None() { return {0}; }
    template <class... Layers>
    static constexpr LayerMask Of(Layers... layers) {
        return {(0u | ... | (1u << static_cast<int>(layers)))};
    }
    constexpr bool Contains(int layer) const { return (bits >> layer) & 1; }
    constexpr LayerMask operator|(LayerMask other) const { return {bits | other.bits}; }
    constexpr LayerMask operator~() const { return {~bits}; }
    constexpr bool operator==(const LayerMask&) const = default;
};

void ReadValue(LayerMask& field, const Value& value);  // a list of names or numbers
Value WriteValue(const LayerMask& field);

}  // namespace engine
