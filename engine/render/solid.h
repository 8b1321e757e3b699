#pragma once

#include <vector>
#include "engine/math/matrix.h"
#include "engine/render/mesh.h"

namespace engine {

// One plain solid of a model. All sizes are metres.
struct Solid {
    enum class Shape { Box, Cylinder, Ball, Sheet, Shell };
    enum Side : unsigned { kLeft = 1, kRight = 2, kBottom = 4, kTop = 8, kBack = 16, kFront = 32, kAll = 63 };

    Shape shape = Shape::Box;
    Vec3 size = Vec3::One();  // a cylinder stands upright, a sheet faces forward and has no depth
    Matrix place;             // of its middle
    int bone = 0;
    Colour colour;
    int named = 0;    // which of the model's named colours that is, from 1; 0 for none
    float shade = 1;  // of that colour
    float glow = 0;

    Vec2 taper{1, 1};        // width and depth at the top, in parts of those at the foot
    Vec2 lean;               // how far the top stands to the right and forward
    float round = 0;         // cuts the edges by so much
    float foot = 0.82f;      // brightness at the foot; a little over 1 at the top
    unsigned open = 0;       // the sides that are left out, as bits; without any it still keeps light away
    int sides = 8;           // of a cylinder or ball
    int across = 1, up = 1;  // cells of a sheet: light and shade are worked out at their corners
    float uneven = 0;        // how much the cells' colours differ
    bool onlyNear = false;   // too small to be seen from far away
    bool blocksLight = true;

    // Of a shell, a piece of a hollow ball: its corners, in degrees to the right of forward and up.
    std::vector<Vec2> outline;
    float thick = 0;

    int region = 0;  // of its model
    struct Slice {
        int region;
        float top;  // as a part of the height
    };
    std::vector<Slice> slices;  // of a box that can be cut through, from its foot up
};

// From 0 to 1: the same for the same number, and without a pattern one could see.
float NoiseOf(std::uint32_t number);

// `isNear` rounds edges; from afar they would cost more than they show.
void AddSolid(Mesh& mesh, const Solid& solid, bool isNear);
// As from near by, but slice by slice, and with the regions noted.
void AddSolidInRegions(Mesh& mesh, const Solid& solid);

}  // namespace engine
