#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

// Triangles with a colour at each corner. Seen from outside they turn clockwise.
struct Mesh {
    struct Vertex {
        Vec3 position;
        std::int8_t normal[3];
        std::uint8_t bone;
        std::uint8_t colour[3];
        std::uint8_t glow;  // how much of its light is its own
        std::uint8_t
            named[4];  // the first: which of the model's named colours `colour` is a shade of, from 1
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;

    std::uint32_t Add(Vec3 position, Vec3 normal, const Colour& colour, float glow, int bone);
};

}  // namespace engine
