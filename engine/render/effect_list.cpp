#include "engine/render/effect_list.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float kFull = 1;  // the whole amount of a colour

std::uint32_t Pack(const Colour& colour, float amount, EffectList::Blend blend) {
    constexpr float kCovers[] = {1, 0, 0.8f};  // for each Blend, how much of what is behind it is hidden
    const float alpha = colour.a * amount;
    const float hidden = alpha * kCovers[static_cast<int>(blend)];
    return Colour{colour.r * alpha, colour.g * alpha, colour.b * alpha, hidden}.ToBytes();
}

// A disc that covers few pixels needs few corners: one more for every 6 pixels of its radius.
int CornersFor(const CameraView& view, Vec3 centre, float radius) {
    constexpr int kFewest = 5, kMost = 16;
    const float pixels = radius * view.PixelsPerMetre() / std::max(0.1f, Distance(centre, view.eye));
    return std::clamp(ToInt(kFewest + pixels / 6), kFewest, kMost);
}

}  // namespace

void EffectList::Triangle(const Vec3 (&at)[3], const Colour& colour, const float (&amounts)[3], Blend blend) {
    for (int i = 0; i < 3; ++i) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Quad(const Vec3 (&at)[4], const Colour& colour, const float (&amounts)[4], Blend blend) {
    for (const int i : {0, 1, 2, 0, 2, 3}) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int count) {
    // The colour fades in three rings, which follow a bell curve. A small disc fades evenly.
    constexpr int kRings = 3, kCornersOfSmall = 6;
    constexpr float kRadii[kRings + 1] = {0, 0.3f, 0.62f, 1};
    constexpr float kAmounts[kRings + 1] = {1, 0.62f, 0.17f, 0};
    const bool isSmall = count <= kCornersOfSmall;
    std::uint32_t colours[kRings + 1];
    for (int i = 0; i <= kRings; ++i) colours[i] = Pack(colour, kAmounts[i], blend);
    const auto toRim = [&](int i) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        return right * std::cos(angle) + up * std::sin(angle);
    };
    // Each sector of the disc lies between the directions `a` and `b`.
    Vec3 a = toRim(0);
    for (int i = 1; i <= count; ++i) {
        const Vec3 b = toRim(i);
        if (isSmall) corners.insert(corners.end(), {{centre, colours[0]}, {centre + a, 0}, {centre + b, 0}});
        for (int ring = 0; !isSmall && ring < kRings; ++ring) {
            const float inner = kRadii[ring], outer = kRadii[ring + 1];
            const Corner low{centre + a * inner, colours[ring]}, high{centre + b * outer, colours[ring + 1]};
            corners.insert(corners.end(), {low, {centre + a * outer, colours[ring + 1]}, high});
            if (ring > 0) corners.insert(corners.end(), {low, high, {centre + b * inner, colours[ring]}});
        }
        a = b;
    }
}

void EffectList::OnGround(const CameraView& view, Vec3 centre, Vec2 radius, const Colour& colour,
                          Blend blend) {
    constexpr int kMostCorners = 12;
    Disc(centre, {radius.x, 0, 0}, {0, 0, radius.y}, colour, blend,
         std::min(kMostCorners, CornersFor(view, centre, radius.x)));
}

void EffectList::Glow(const CameraView& view, Vec3 centre, float radius, const Colour& colour, Blend blend) {
    Disc(centre, view.turn.Right() * radius, view.turn.Up() * radius, colour, blend,
         CornersFor(view, centre, radius));
}

void EffectList::Beam(const CameraView& view, const End& from, const End& to, Blend blend) {
    const Vec3 halfAcross = Cross(to.place - from.place, view.eye - from.place).Normalized() / 2;
    const Corner start{from.place, Pack(from.colour, kFull, blend)};
    const Corner end{to.place, Pack(to.colour, kFull, blend)};
    for (const float side : {-1.0f, 1.0f}) {
        const Corner a{from.place + halfAcross * (from.width * side), 0};
        const Corner b{to.place + halfAcross * (to.width * side), 0};
        corners.insert(corners.end(), {a, start, end, a, end, b});
    }
}

void EffectList::Ribbon(const CameraView& view, std::span<const End> points, float hardness, Blend blend) {
    // Each point has a row of four corners from side to side. Between two rows are three strips, and the
    // outer two fade.
    Corner last[4] = {};
    Vec3 lastSide;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const End& point = points[i];
        const Vec3 before = (point.place - points[i > 0 ? i - 1 : i].place).Normalized();
        const Vec3 after = (points[std::min(i + 1, points.size() - 1)].place - point.place).Normalized();
        Vec3 side = Cross(before + after, view.eye - point.place).Normalized() * (point.width / 2);
        if (Dot(side, lastSide) < 0) side = -side;  // else the band would be twisted here
        lastSide = side;
        const std::uint32_t full = Pack(point.colour, kFull, blend);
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
    // `part` is how far out the corner lies, from 0 at the centre to 1 at the rim.
    const auto corner = [&](std::size_t i, float part, Colour colour) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        const Vec3 out =
            (shape.right * std::cos(angle) + shape.up * std::sin(angle)) * (shape.radii[i % count] * part);
        // The factor for `shading` is 0 for a corner straight above the centre, and 1 straight below.
        if (shape.shading > 0)
            colour = (colour * (1 - shape.shading * (0.5f - 0.5f * out.Normalized().y))).WithAlpha(colour.a);
        return Corner{shape.centre + out, Pack(colour, kFull, blend)};
    };
    constexpr float kRim = 1;
    Corner in = corner(0, shape.inner, shape.middle), out = corner(0, kRim, shape.rim);
    for (std::size_t i = 1; i <= count; ++i) {
        const Corner nextIn = corner(i, shape.inner, shape.middle), nextOut = corner(i, kRim, shape.rim);
        corners.insert(corners.end(), {in, out, nextOut});
        if (shape.inner > 0) corners.insert(corners.end(), {in, nextOut, nextIn});
        in = nextIn;
        out = nextOut;
    }
}

}  // namespace engine
