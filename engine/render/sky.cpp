#include "engine/render/sky.h"

#include <array>

#include "engine/render/solid.h"

namespace engine {
namespace {

using Blend = EffectList::Blend;

void FullDisc(EffectList& effects, Vec3 centre, Vec3 right, Vec3 up, const Colour& colour) {
    constexpr int kCorners = 32;
    const auto rim = [&](int i) {
        const float angle = 2 * kPi * static_cast<float>(i) / kCorners;
        return centre + right * std::cos(angle) + up * std::sin(angle);
    };
    for (int i = 0; i < kCorners; ++i)
        effects.Triangle({centre, rim(i), rim(i + 1)}, colour, {1, 1, 1}, Blend::Paint);
}

}  // namespace

void AddSky(EffectList& effects, const CameraShot& shot) {
    constexpr int kColumns = 10, kRows = 16;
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
            grid[row][column] = {{x, y, 0.99999f},
                                 ToInt<std::uint32_t>(shown.x) | ToInt<std::uint32_t>(shown.y) << 8 |
                                     ToInt<std::uint32_t>(shown.z) << 16 | 0xFF000000u};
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

void AddStars(EffectList& effects, const CameraView& view, float brightness, Vec3 ahead, float distance) {
    const Vec3 right = Cross(Vec3::Up(), ahead);
    for (std::uint32_t i = 0; i < 44; ++i) {
        const Vec3 direction =
            ahead + right * (2.2f * NoiseOf(i) - 1.1f) + Vec3::Up() * (0.28f + 0.7f * NoiseOf(i + 100));
        const Vec3 at = view.eye + direction.Normalized() * distance;
        const float size = (0.35f + 0.5f * NoiseOf(i + 300)) * distance / 300;
        effects.Quad({at - right * size, at + Vec3::Up() * size, at + right * size, at - Vec3::Up() * size},
                     {0.8f, 0.82f, 1, brightness}, {0.5f * NoiseOf(i + 200) + 0.2f, 0.3f, 0.5f, 0.3f},
                     Blend::Light);
    }
}

void AddMoon(EffectList& effects, const CameraView& view, float size, Vec3 towards, float distance) {
    const Vec3 right = Cross(Vec3::Up(), towards).Normalized(), up = Cross(towards, right);
    const Vec3 at = view.eye + towards * distance;
    const float radius = 17 * size * distance / 300;
    effects.Disc(at, right * (radius * 4.2f), up * (radius * 4.2f), {1, 0.62f, 0.48f, 0.34f}, Blend::Light,
                 24);
    effects.Disc(at, right * (radius * 1.25f), up * (radius * 1.25f), {1, 0.85f, 0.7f, 0.6f}, Blend::Light,
                 24);
    FullDisc(effects, at, right * radius, up * radius, {1, 0.9f, 0.76f, 1});
    constexpr Vec3 kCraters[] = {
        {-0.35f, 0.25f, 0.2f}, {0.3f, -0.1f, 0.26f}, {-0.1f, -0.45f, 0.16f}, {0.35f, 0.45f, 0.12f}};
    for (const Vec3& crater : kCraters) {
        const Vec3 centre = at - towards * (distance / 300) + (right * crater.x + up * crater.y) * radius;
        FullDisc(effects, centre, right * (crater.z * radius), up * (crater.z * radius),
                 {0.93f, 0.74f, 0.62f, 0.55f});
    }
}

void AddClouds(EffectList& effects, const CameraView& view, const Air& air, Vec3 ahead, float distance) {
    const Vec3 light = Developed(Lerp(air.skyMiddle.Linear(), air.fogAtMoon.Linear(), 0.28f));
    const Colour colour{light.x, light.y, light.z, 0.5f * air.clouds};
    const Vec3 right = Cross(Vec3::Up(), ahead), up = Vec3::Up();
    const float unit = distance / 300;
    // How far to the side and up, half width, half height.
    constexpr float kClouds[][4] = {{-0.52f, 0.25f, 60, 5}, {-0.16f, 0.165f, 42, 3.2f},
                                    {0.2f, 0.235f, 52, 4},  {0.55f, 0.33f, 64, 6},
                                    {-0.3f, 0.4f, 46, 4},   {0.02f, 0.105f, 34, 2.2f}};
    for (const auto& [side, height, width, thickness] : kClouds) {
        const Vec3 at = view.eye + (ahead + right * side + up * height).Normalized() * (distance * 0.97f);
        effects.Disc(at + up * (thickness * 0.7f * unit), right * (width * 0.6f * unit),
                     up * (thickness * 1.3f * unit), colour, Blend::Paint, 9);
        for (const float way : {-0.42f, 0.42f})
            effects.Disc(at + right * (way * width * unit), right * (width * 0.5f * unit),
                         up * (thickness * unit), colour, Blend::Paint, 9);
    }
}

}  // namespace

void AddHeavens(CameraShot& shot) {
    const Air& air = shot.air;
    const CameraView& view = shot.view;
    const float distance = view.far * 0.75f;
    const Vec3 towards = air.moon.Normalized(), ahead = towards.Flat().Normalized();
    if (air.fogFill >= 1) return;
    if (air.stars > 0) AddStars(shot.effects, view, air.stars, ahead, distance);
    if (air.moonSize > 0) AddMoon(shot.effects, view, air.moonSize, towards, distance);
    if (air.clouds > 0) AddClouds(shot.effects, view, air, ahead, distance);
    if (air.moonSize > 0 && air.wetRoad > 0)
        shot.ground.Disc(view.eye.Flat() + ahead * 15 + Vec3{0, 0.022f, 0}, ahead * 13.5f,
                         Cross(Vec3::Up(), ahead) * 1.5f, {1, 0.55f, 0.42f, 0.34f * air.wetRoad},
                         Blend::Light, 14);
}

}  // namespace engine
