#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

// The triangles of a model, with a colour at each corner. Seen from outside, their corners run clockwise.
struct Mesh {
    struct Vertex {
        Vec3 position;          // in the space of `bone`
        std::int8_t normal[3];  // from -127 to 127
        std::uint8_t bone;      // the bone's number in Model::Bones
        std::uint8_t colour[3];
        std::uint8_t glow;   // how much of the light is the surface's own, from 0 to 255
        std::uint8_t named;  // the number of the colour in Model::Colours, from 1; 0 without a name
        std::uint8_t wound;  // 0 shows the colour, 128 raw flesh, 255 flesh deep inside
    };

    // Where two slices of a box meet, each has a face of four corners, which only a cut lays open. `corners`
    // holds the first corner of both faces, as numbers in `vertices`.
    struct Seam {
        int regions[2];
        std::uint32_t corners[2];
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;  // three numbers of vertices for each
    // Shots and blasts cut a figure apart along regions. Only Model::InRegions fills these two lists.
    std::vector<std::uint8_t> regions;  // for each triangle, the number of its region in Model::Regions
    std::vector<Seam> seams;

    // Gives the number of the new vertex. `glow` is from 0 to 1 here.
    std::uint32_t Add(Vec3 position, Vec3 normal, const Colour& colour, float glow, int bone);
    Vec3 Normal(std::uint32_t corner) const;
    void SetNormal(std::uint32_t corner, Vec3 normal);
};

}  // namespace engine
