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
        std::uint8_t glow;   // how much of its light is its own
        std::uint8_t named;  // which of the model's named colours `colour` is a shade of, from 1
        std::uint8_t wound;  // 0: its own colour; 128: raw flesh; 255: deep inside
    };

    // Where two slices of a box meet: the first of the four corners of each one's end face.
    struct Seam {
        int regions[2];
        std::uint32_t corners[2];
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;
    // Only of a mesh in regions.
    std::vector<std::uint8_t> regions;  // of each triangle
    std::vector<Seam> seams;

    std::uint32_t Add(Vec3 position, Vec3 normal, const Colour& colour, float glow, int bone);
    Vec3 Normal(std::uint32_t corner) const;
    void SetNormal(std::uint32_t corner, Vec3 normal);
};

}  // namespace engine
