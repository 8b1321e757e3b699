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

}  // namespace

void EffectList::Triangle(const Vec3 (&at)[3], const Colour& colour, const float (&amounts)[3], Blend blend) {
    for (int i = 0; i < 3; ++i) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Quad(const Vec3 (&at)[4], const Colour& colour, const float (&amounts)[4], Blend blend) {
    for (const int i : {0, 1, 2, 0, 2, 3}) corners.push_back({at[i], Pack(colour, amounts[i], blend)});
}

void EffectList::Disc(Vec3 centre, Vec3 right, Vec3 up, const Colour& colour, Blend blend, int count) {
    // Three rings follow a bell curve.
    constexpr float kRadii[] = {0, 0.3f, 0.62f, 1};
    constexpr float kAmounts[] = {1, 0.62f, 0.17f, 0};
    std::uint32_t packed[4];
    for (int ring = 0; ring < 4; ++ring) packed[ring] = Pack(colour, kAmounts[ring], blend);
    const auto rim = [&](int i) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        return right * std::cos(angle) + up * std::sin(angle);
    };
    Vec3 a = rim(0);
    for (int i = 1; i <= count; ++i) {
        const Vec3 b = rim(i);
        for (int ring = 0; ring < 3; ++ring) {
            const float inner = kRadii[ring], outer = kRadii[ring + 1];
            const Corner low{centre + a * inner, packed[ring]}, high{centre + b * outer, packed[ring + 1]};
            corners.insert(corners.end(), {low, {centre + a * outer, packed[ring + 1]}, high});
            if (ring > 0) corners.insert(corners.end(), {low, high, {centre + b * inner, packed[ring]}});
        }
        a = b;
    }
}

void EffectList::OnGround(Vec3 centre, Vec2 radius, const Colour& colour, Blend blend) {
    Disc(centre, {radius.x, 0, 0}, {0, 0, radius.y}, colour, blend, 12);
}

void EffectList::Glow(const View& view, Vec3 centre, float radius, const Colour& colour, Blend blend) {
    // Few corners are enough for what covers few pixels.
    const float pixels = radius * view.PixelsPerMetre() / std::max(0.1f, Distance(centre, view.eye));
    Disc(centre, view.turn.Right() * radius, view.turn.Up() * radius, colour, blend,
         std::clamp(ToInt(4 + pixels / 6), 6, 16));
}

void EffectList::Beam(const View& view, Vec3 from, Vec3 to, float width, const Colour& colour,
                      float fromAmount, float toAmount, Blend blend) {
    const Vec3 side = Cross(to - from, view.eye - from).Normalized() * width;
    Quad({from - side, from, to, to - side}, colour, {0, fromAmount, toAmount, 0}, blend);
    Quad({from, from + side, to + side, to}, colour, {fromAmount, 0, 0, toAmount}, blend);
}

}  // namespace engine
