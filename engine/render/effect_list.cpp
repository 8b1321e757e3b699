#include "engine/render/effect_list.h"

#include <algorithm>

namespace engine {
namespace {

std::uint32_t Pack(const Colour& colour, float amount, EffectList::Blend blend) {
    const float alpha = colour.a * amount;
    const auto byte = [](float part) { return ToInt<std::uint32_t>(Clamp01(part) * 255 + 0.5f); };
    return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 |
           (blend == EffectList::Blend::Paint ? byte(alpha) << 24 : 0);
}

// Few corners are enough for a disc that covers few pixels.
int CornersFor(const View& view, Vec3 centre, float radius) {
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

void EffectList::OnGround(const View& view, Vec3 centre, Vec2 radius, const Colour& colour, Blend blend) {
    Disc(centre, {radius.x, 0, 0}, {0, 0, radius.y}, colour, blend,
         std::min(12, CornersFor(view, centre, radius.x)));
}

void EffectList::Glow(const View& view, Vec3 centre, float radius, const Colour& colour, Blend blend) {
    Disc(centre, view.turn.Right() * radius, view.turn.Up() * radius, colour, blend,
         CornersFor(view, centre, radius));
}

void EffectList::Beam(const View& view, const End& from, const End& to, Blend blend) {
    const Vec3 side = Cross(to.place - from.place, view.eye - from.place).Normalized() / 2;
    const std::uint32_t start = Pack(from.colour, 1, blend), end = Pack(to.colour, 1, blend);
    for (const float way : {-1.0f, 1.0f}) {
        const Corner a{from.place + side * (from.width * way), 0}, b{to.place + side * (to.width * way), 0};
        corners.insert(corners.end(), {a, {from.place, start}, {to.place, end}, a, {to.place, end}, b});
    }
}

}  // namespace engine
