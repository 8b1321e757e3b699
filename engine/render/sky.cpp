#include "engine/render/sky.h"

#include <array>

#include "engine/render/solid.h"

namespace engine {
namespace {

using Blend = EffectList::Blend;

// A disc with a sharp rim. The discs of EffectList::Disc have a soft one.
void AddSharpDisc(EffectList& effects, Vec3 centre, Vec3 right, Vec3 up, const Colour& colour) {
    constexpr int kCorners = 32;
    const auto rim = [&](int i) {
        const float angle = 2 * kPi * static_cast<float>(i) / kCorners;
        return centre + right * std::cos(angle) + up * std::sin(angle);
    };
    for (int i = 0; i < kCorners; ++i)
        effects.Triangle({centre, rim(i), rim(i + 1)}, colour, /*amounts=*/{1, 1, 1}, Blend::Paint);
}

}  // namespace

void AddSky(EffectList& effects, const CameraShot& shot) {
    constexpr int kColumns = 10, kRows = 16;
    constexpr float kFarthest = 0.99999f;  // just before the largest depth, so that everything else covers it
    constexpr Vec3 kVeiled{Veil::kColour.r, Veil::kColour.g, Veil::kColour.b};
    const CameraView& view = shot.view;
    const float reachY = std::tan(view.fieldOfView / kDegreesPerRadian / 2), reachX = reachY * view.Aspect();
    std::array<std::array<EffectList::Corner, kColumns + 1>, kRows + 1> grid;
    for (int row = 0; row <= kRows; ++row) {
        for (int column = 0; column <= kColumns; ++column) {
            const float x = static_cast<float>(column) * 2 / kColumns - 1,
                        y = static_cast<float>(row) * 2 / kRows - 1;
            const Vec3 direction = view.turn * Vec3{x * reachX, y * reachY, 1}.Normalized();
            const Vec3 shown = Lerp(Developed(shot.air.SkyAt(direction)), kVeiled, shot.veil.amount) * 255;
            constexpr std::uint32_t kOpaque = 0xFF000000u;
            grid[row][column] = {{x, y, kFarthest},
                                 ToInt<std::uint32_t>(shown.x) | ToInt<std::uint32_t>(shown.y) << 8 |
                                     ToInt<std::uint32_t>(shown.z) << 16 | kOpaque};
        }
    }
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            const auto &a = grid[row][column], &b = grid[row][column + 1], &c = grid[row + 1][column + 1],
                       &d = grid[row + 1][column];
            effects.corners.insert(effects.corners.end(), {a, b, c, a, c, d});
        }
    }
}

namespace {

// In the next functions, `ahead` is the level direction towards the moon, and `distance` is how far away the
// sky is drawn. Sizes are given for 300 metres and grow with the distance, so that moon, stars and clouds
// always look equally large.

void AddStars(EffectList& effects, const CameraView& view, float brightness, Vec3 ahead, float distance) {
    // Small diamonds at places that look random, in the part of the sky on both sides of the moon. The
    // numbers that are added to `i` make the values of a star independent of each other.
    constexpr std::uint32_t kStars = 44;
    const Vec3 right = Cross(Vec3::Up(), ahead);
    for (std::uint32_t i = 0; i < kStars; ++i) {
        const Vec3 direction =
            ahead + right * (2.2f * NoiseOf(i) - 1.1f) + Vec3::Up() * (0.28f + 0.7f * NoiseOf(i + 100));
        const Vec3 at = view.eye + direction.Normalized() * distance;
        const float size = (0.35f + 0.5f * NoiseOf(i + 300)) * distance / 300;
        effects.Quad({at - right * size, at + Vec3::Up() * size, at + right * size, at - Vec3::Up() * size},
                     {0.8f, 0.82f, 1, brightness},
                     /*amounts=*/{0.5f * NoiseOf(i + 200) + 0.2f, 0.3f, 0.5f, 0.3f}, Blend::Light);
    }
}

void AddMoon(EffectList& effects, const CameraView& view, float size, Vec3 towards, float distance) {
    const Vec3 right = Cross(Vec3::Up(), towards).Normalized(), up = Cross(towards, right);
    const Vec3 at = view.eye + towards * distance;
    const float radius = 17 * size * distance / 300;
    // `radii` is the size of the glow, in parts of the moon's radius.
    const auto addGlow = [&](float radii, const Colour& colour) {
        constexpr int kCorners = 24;
        effects.Disc(at, right * (radius * radii), up * (radius * radii), colour, Blend::Light, kCorners);
    };
    addGlow(4.2f, {1, 0.62f, 0.48f, 0.34f});
    addGlow(1.25f, {1, 0.85f, 0.7f, 0.6f});
    AddSharpDisc(effects, at, right * radius, up * radius, {1, 0.9f, 0.76f, 1});
    struct Crater {
        float right, up, radius;  // in parts of the moon's radius
    };
    constexpr Crater kCraters[] = {
        {-0.35f, 0.25f, 0.2f}, {0.3f, -0.1f, 0.26f}, {-0.1f, -0.45f, 0.16f}, {0.35f, 0.45f, 0.12f}};
    for (const Crater& crater : kCraters) {
        const Vec3 inFront = at - towards * (distance / 300);
        const Vec3 centre = inFront + (right * crater.right + up * crater.up) * radius;
        AddSharpDisc(effects, centre, right * (crater.radius * radius), up * (crater.radius * radius),
                     {0.93f, 0.74f, 0.62f, 0.55f});
    }
}

void AddClouds(EffectList& effects, const CameraView& view, const Air& air, Vec3 ahead, float distance) {
    const Vec3 light = Developed(Lerp(air.skyMiddle.Linear(), air.fogAtMoon.Linear(), 0.28f));
    const Colour colour{light.x, light.y, light.z, 0.5f * air.clouds};
    const Vec3 right = Cross(Vec3::Up(), ahead), up = Vec3::Up();
    const float unit = distance / 300;
    constexpr int kCorners = 9;
    struct Cloud {
        float side, height;      // the direction: metres to the right and up for each metre ahead
        float width, thickness;  // half of its size
    };
    constexpr Cloud kClouds[] = {{-0.52f, 0.25f, 60, 5}, {-0.16f, 0.165f, 42, 3.2f},
                                 {0.2f, 0.235f, 52, 4},  {0.55f, 0.33f, 64, 6},
                                 {-0.3f, 0.4f, 46, 4},   {0.02f, 0.105f, 34, 2.2f}};
    // A cloud consists of three soft discs: a high one in the middle, and a flat one on each side.
    for (const auto& [side, height, width, thickness] : kClouds) {
        // Clouds are a little nearer than the moon.
        const Vec3 at = view.eye + (ahead + right * side + up * height).Normalized() * (distance * 0.97f);
        effects.Disc(at + up * (thickness * 0.7f * unit), right * (width * 0.6f * unit),
                     up * (thickness * 1.3f * unit), colour, Blend::Paint, kCorners);
        for (const float aside : {-0.42f, 0.42f})
            effects.Disc(at + right * (aside * width * unit), right * (width * 0.5f * unit),
                         up * (thickness * unit), colour, Blend::Paint, kCorners);
    }
}

}  // namespace

void AddHeavens(CameraShot& shot) {
    const Air& air = shot.air;
    const CameraView& view = shot.view;
    const float distance = view.far * 0.75f;
    const Vec3 towards = air.moon.Normalized(), ahead = towards.Flat().Normalized();
    if (air.fogFill >= 1) return;  // the fog hides the whole sky
    if (air.stars > 0) AddStars(shot.effects, view, air.stars, ahead, distance);
    if (air.moonSize > 0) AddMoon(shot.effects, view, air.moonSize, towards, distance);
    if (air.clouds > 0) AddClouds(shot.effects, view, air, ahead, distance);
    if (air.moonSize > 0 && air.wetRoad > 0) {
        // A long streak on the ground, from the eye towards the moon. Sizes are metres.
        constexpr float kToMiddle = 15, kAboveRoad = 0.022f, kHalfLength = 13.5f, kHalfWidth = 1.5f;
        constexpr int kCorners = 14;
        const Vec3 middle = view.eye.Flat() + ahead * kToMiddle + Vec3{0, kAboveRoad, 0};
        shot.ground.Disc(middle, ahead * kHalfLength, Cross(Vec3::Up(), ahead) * kHalfWidth,
                         {1, 0.55f, 0.42f, 0.34f * air.wetRoad}, Blend::Light, kCorners);
    }
}

}  // namespace engine
