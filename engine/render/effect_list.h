#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/colour.h"
#include "engine/render/camera_view.h"

namespace engine {

// Collects triangles of light and paint in the air for one camera: particles, lines, glows, marks on the
// ground. They are drawn in the order in which they were added, so the farthest must come first.
class EffectList {
public:
    struct Corner {
        Vec3 place;
        // The bytes of a colour (Colour::ToBytes) that is already multiplied by its alpha. With an alpha of 0
        // the colour only adds light. A corner whose bytes are all 0 is invisible.
        std::uint32_t colour;
    };
    // Paint covers what is behind it. Light only adds to it, and so turns white before a bright sky. Glow
    // covers a part of it, and so keeps its colour there.
    enum class Blend { Paint, Light, Glow };

    // The corners go around the shape. `amounts` is how much of the colour each corner has, from 0 to 1.
    void Triangle(const Vec3 (&corners)[3], const Colour& colour, const float (&amounts)[3], Blend blend);
    void Quad(const Vec3 (&corners)[4], const Colour& colour, const float (&amounts)[4], Blend blend);

    // Soft discs, which have their full colour in the middle and fade towards the rim. `right` and `up` lead
    // from the centre to the rim. OnGround lies flat, with one radius along x and one along z. Glow faces the
    // eye.
    void Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int corners = 16);
    void OnGround(const CameraView& view, Vec3 centre, Vec2 radius, const Colour& colour, Blend blend);
    void Glow(const CameraView& view, Vec3 centre, float radius, const Colour& colour,
              Blend blend = Blend::Light);

    // A line that faces the eye, and fades towards both sides.
    struct End {
        Vec3 place;
        float width = 0;  // metres
        Colour colour;
    };
    void Beam(const CameraView& view, const End& from, const End& to, Blend blend = Blend::Light);
    // A band through many points, without gaps at its bends. The middle part of its width has the full
    // colour: `hardness` is how large this part is, from 0 to 1.
    void Ribbon(const CameraView& view, std::span<const End> points, float hardness, Blend blend);

    // A flat shape with a sharp rim.
    struct Shape {
        Vec3 centre, right, up;
        // The outline: factors for `right` and `up`, in directions that are evenly spread around the centre.
        std::span<const float> radii;
        float inner = 0;  // the part of each radius that is cut out of the middle
        Colour middle, rim;
        float shading = 0;  // how much darker the shape is below than above
    };
    void Flat(const Shape& shape, Blend blend);

    std::vector<Corner> corners;  // three for each triangle
};

}  // namespace engine
