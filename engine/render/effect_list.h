#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/colour.h"
#include "engine/render/view.h"

namespace engine {

// Light and paint in the air, for one camera: everything without a surface of its own. Back to front.
class EffectList {
public:
    struct Corner {
        Vec3 place;
        std::uint32_t colour;  // premultiplied; without alpha it only adds light
    };
    enum class Blend { Paint, Light };

    // Corners are given in turn with how much there is of the colour at each.
    void Triangle(const Vec3 (&corners)[3], const Colour& colour, const float (&amounts)[3], Blend blend);
    void Quad(const Vec3 (&corners)[4], const Colour& colour, const float (&amounts)[4], Blend blend);

    // Soft discs: fullest in the middle, gone at the rim that `right` and `up` reach.
    void Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int corners = 16);
    void OnGround(const View& view, Vec3 centre, Vec2 radius, const Colour& colour, Blend blend);
    void Glow(const View& view, Vec3 centre, float radius, const Colour& colour, Blend blend = Blend::Light);

    // A line that faces the eye, soft across.
    struct End {
        Vec3 place;
        float width = 0;
        Colour colour;
    };
    void Beam(const View& view, const End& from, const End& to, Blend blend = Blend::Light);

    std::vector<Corner> corners;  // three for each triangle
};

}  // namespace engine
