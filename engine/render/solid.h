#pragma once

#include <vector>
#include "engine/math/matrix.h"
#include "engine/render/mesh.h"

namespace engine {

// A simple shape that is part of a model. docs/rendering.md describes the fields as model files have them.
// All sizes are metres.
struct Solid {
    enum class Shape { Box, Cylinder, Ball, Sheet, Shell };
    enum Side : unsigned { kLeft = 1, kRight = 2, kBottom = 4, kTop = 8, kBack = 16, kFront = 32, kAll = 63 };

    Shape shape = Shape::Box;
    Vec3 size = Vec3::One();  // a cylinder stands upright, a sheet faces forward and has no depth
    Matrix place;             // where the middle of the solid is, seen from the bone
    int bone = 0;             // index into Model::Bones()
    Colour colour;
    int named = 0;    // the number of the model's named colour that `colour` is, from 1; 0 if it has no name
    float shade = 1;  // a factor for the brightness of that named colour
    float glow = 0;   // from 0 for a solid that needs light to 1 for one that shines by itself

    Vec2 taper{1, 1};    // width and depth of the top, in parts of those of the foot
    Vec2 lean;           // how far the top is moved to the right and forward
    float round = 0;     // how much of a box's edges is cut off
    float foot = 0.82f;  // the brightness at the foot; at the top it is a little over 1
    // The sides that are not drawn, as bits of Side. The solid blocks light there all the same.
    unsigned open = 0;
    int sides = 8;           // how many sides a cylinder or ball has around its axis
    int across = 1, up = 1;  // the cells of a sheet; its light is calculated at their corners
    float uneven = 0;        // how much the brightness of a sheet's corners varies
    bool onlyNear = false;   // the solid is too small to be seen from far away
    bool blocksLight = true;

    // The corners of a shell, which is a piece of a hollow ball: degrees to the right of forward, and up.
    std::vector<Vec2> outline;
    float thick = 0;  // the thickness of a shell

    // Index into Model::Regions(). A figure can be cut apart along its regions.
    int region = 0;
    struct Slice {
        int region;
        float top;  // where the slice ends, in parts of the solid's height
    };
    std::vector<Slice> slices;  // the slices of a box that can be cut through, from the foot up
};

// A number from 0 to 1 that looks random, but is always the same for the same `number`.
float NoiseOf(std::uint32_t number);

// Adds the solid's triangles to a mesh. Only near solids get round edges. From far away these would cost
// time, and nobody would see them.
void AddSolid(Mesh& mesh, const Solid& solid, bool isNear);
// Adds a near solid to a mesh that can be cut apart: each slice by itself, and with the region of each
// triangle.
void AddSolidInRegions(Mesh& mesh, const Solid& solid);

}  // namespace engine
