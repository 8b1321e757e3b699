#include "engine/render/effect_list.h"

#include <algorithm>

namespace engine {
namespace {

std::uint32_t Pack(const Colour& colour, float amount, EffectList::Blend blend) {
    constexpr float kCovers[] = {1, 0, 0.8f};
    const float alpha = colour.a * amount;
    return Colour{colour.r * alpha, colour.g * alpha, colour.b * alpha,
                  alpha * kCovers[static_cast<int>(blend)]}
        .ToBytes();
}

// Few corners are enough for a disc that covers few pixels.
int CornersFor(const CameraView& view, Vec3 centre, float radius) {
    const float pixels = radius * view.PixelsPerMetre() / std::max(0.1f, Distance(centre, view.eye));
    return std::clamp(ToInt(5 + pixels / 6), 5, 16);
}

}  // namespace

void EffectList::Triangle(const Vec3 (&at)[3], const Colour& colour, const float (&amounts)[3], Blend blend) {
    for (int i = 0; i < 3; ++i) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Quad(const Vec3 (&at)[4], const Colour& colour, const float (&amounts)[4], Blend blend) {
    for (const int i : {0, 1, 2, 0, 2, 3}) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int count) {
    // Rings follow a bell curve; small ones are plain cones.
    constexpr float kRadii[] = {0, 0.3f, 0.62f, 1};
    constexpr float kAmounts[] = {1, 0.62f, 0.17f, 0};
    const int rings = count > 6 ? 3 : 1;
    std::uint32_t packed[4];
    for (int ring = 0; ring < 4; ++ring) packed[ring] = Pack(colour, kAmounts[ring], blend);
    const auto rim = [&](int i) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        return right * std::cos(angle) + up * std::sin(angle);
    };
    Vec3 a = rim(0);
    for (int i = 1; i <= count; ++i) {
        const Vec3 b = rim(i);
        if (rings == 1)
            corners.insert(corners.end(), {{centre, packed[0]}, {centre + a, 0}, {centre + b, 0}});
        for (int ring = 0; rings > 1 && ring < rings; ++ring) {
            const float inner = kRadii[ring], outer = kRadii[ring + 1];
            const Corner low{centre + a * inner, packed[ring]}, high{centre + b * outer, packed[ring + 1]};
            corners.insert(corners.end(), {low, {centre + a * outer, packed[ring + 1]}, high});
            if (ring > 0) corners.insert(corners.end(), {low, high, {centre + b * inner, packed[ring]}});
        }
        a = b;
    }
}

void EffectList::OnGround(const CameraView& view, Vec3 centre, Vec2 radius, const Colour& colour,
                          Blend blend) {
    Disc(centre, {radius.x, 0, 0}, {0, 0, radius.y}, colour, blend,
         std::min(12, CornersFor(view, centre, radius.x)));
}

void EffectList::Glow(const CameraView& view, Vec3 centre, float radius, const Colour& colour, Blend blend) {
    Disc(centre, view.turn.Right() * radius, view.turn.Up() * radius, colour, blend,
         CornersFor(view, centre, radius));
}

void EffectList::Beam(const CameraView& view, const End& from, const End& to, Blend blend) {
    const Vec3 side = Cross(to.place - from.place, view.eye - from.place).Normalized() / 2;
    const std::uint32_t start = Pack(from.colour, 1, blend), end = Pack(to.colour, 1, blend);
    for (const float way : {-1.0f, 1.0f}) {
        const Corner a{from.place + side * (from.width * way), 0}, b{to.place + side * (to.width * way), 0};
        corners.insert(corners.end(), {a, {from.place, start}, {to.place, end}, a, {to.place, end}, b});
    }
}

void EffectList::Ribbon(const CameraView& view, std::span<const End> points, float hardness, Blend blend) {
    Corner last[4] = {};
    Vec3 lastSide;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const End& point = points[i];
        const Vec3 before = (point.place - points[i > 0 ? i - 1 : i].place).Normalized();
        const Vec3 after = (points[std::min(i + 1, points.size() - 1)].place - point.place).Normalized();
        Vec3 side = Cross(before + after, view.eye - point.place).Normalized() * (point.width / 2);
        if (Dot(side, lastSide) < 0) side = -side;
        lastSide = side;
        const std::uint32_t full = Pack(point.colour, 1, blend);
        const Corner row[] = {{point.place - side, 0},
                              {point.place - side * hardness, full},
                              {point.place + side * hardness, full},
                              {point.place + side, 0}};
        for (int j = 0; i > 0 && j < 3; ++j)
            corners.insert(corners.end(), {last[j], last[j + 1], row[j + 1], last[j], row[j + 1], row[j]});
        std::ranges::copy(row, last);
    }
}

void EffectList::Flat(const Shape& shape, Blend blend) {
    const std::size_t count = shape.radii.size();
    const auto corner = [&](std::size_t i, float part, Colour colour) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        const Vec3 out =
            (shape.right * std::cos(angle) + shape.up * std::sin(angle)) * (shape.radii[i % count] * part);
        if (shape.shading > 0)
            colour = (colour * (1 - shape.shading * (0.5f - 0.5f * out.Normalized().y))).WithAlpha(colour.a);
        return Corner{shape.centre + out, Pack(colour, 1, blend)};
    };
    Corner in = corner(0, shape.inner, shape.middle), out = corner(0, 1, shape.rim);
    for (std::size_t i = 1; i <= count; ++i) {
        const Corner nextIn = corner(i, shape.inner, shape.middle), nextOut = corner(i, 1, shape.rim);
        corners.insert(corners.end(), {in, out, nextOut});
        if (shape.inner > 0) corners.insert(corners.end(), {in, nextOut, nextIn});
        in = nextIn, out = nextOut;
    }
}

}  // namespace engine
