#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/colour.h"
#include "engine/render/camera_view.h"

namespace engine {

// Light and paint in the air, for one camera: everything without a surface of its own. Back to front.
class EffectList {
public:
    struct Corner {
        Vec3 place;
        std::uint32_t colour;  // premultiplied; without alpha it only adds light
    };
    // Light only adds, and burns to white before a bright sky. Glow hides part of what lies behind it, and so
    // keeps its colour.
    enum class Blend { Paint, Light, Glow };

    // Corners are given in turn with how much there is of the colour at each.
    void Triangle(const Vec3 (&corners)[3], const Colour& colour, const float (&amounts)[3], Blend blend);
    void Quad(const Vec3 (&corners)[4], const Colour& colour, const float (&amounts)[4], Blend blend);

    // Soft discs: fullest in the middle, gone at the rim that `right` and `up` reach.
    void Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int corners = 16);
    void OnGround(const CameraView& view, Vec3 centre, Vec2 radius, const Colour& colour, Blend blend);
    void Glow(const CameraView& view, Vec3 centre, float radius, const Colour& colour,
              Blend blend = Blend::Light);

    // A line that faces the eye, soft across.
    struct End {
        Vec3 place;
        float width = 0;
        Colour colour;
    };
    void Beam(const CameraView& view, const End& from, const End& to, Blend blend = Blend::Light);
    // A band through many points, whole at its corners. `hardness` is the part of its width that is full.
    void Ribbon(const CameraView& view, std::span<const End> points, float hardness, Blend blend);

    // A flat shape with a sharp rim. `radii` are its outline, evenly around; `inner` cuts out the middle.
    struct Shape {
        Vec3 centre, right, up;
        std::span<const float> radii;
        float inner = 0;
        Colour middle, rim;
        float shading = 0;  // how much darker it is below than above
    };
    void Flat(const Shape& shape, Blend blend);

    std::vector<Corner> corners;  // three for each triangle
};

}  // namespace engine
