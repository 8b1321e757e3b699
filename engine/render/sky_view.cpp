#include "engine/render/sky_view.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

constexpr float kReach = 2.2f;  // metres; only blockers that are nearer than this take light of the sky away
constexpr int kSkyRays = 20;

// Directions over the half sphere around y. There are more of them near y, because light from there counts
// more.
std::array<Vec3, kSkyRays> MakeSkyRays() {
    constexpr float kGoldenAngle = 2.39996f;  // radians; turning by it spreads points evenly over a disc
    std::array<Vec3, kSkyRays> rays;
    for (int i = 0; i < kSkyRays; ++i) {
        const float part = (static_cast<float>(i) + 0.5f) / kSkyRays,
                    angle = static_cast<float>(i) * kGoldenAngle;
        const float out = std::sqrt(part);
        rays[i] = {out * std::cos(angle), std::sqrt(1 - part), out * std::sin(angle)};
    }
    return rays;
}

// Rays start a little above the surface, so that its own box doesn't block them.
Vec3 Above(Vec3 place, Vec3 normal) { return place + normal * 0.026f; }

}  // namespace

// A box that contains the start is ignored. Nobody can see a place inside a box, but light is calculated only
// at the corners of a surface, so a dark hidden corner would darken the visible rest.
float Blocker::DistanceAlong(Vec3 from, Vec3 along) const {
    const Vec3 offset = from - centre;
    // Most rays miss even the ball around the box, which is quick to find out.
    const float passed = Dot(offset, along);
    if (passed > radius || offset.SquaredLength() - passed * passed > radius * radius) return kInfinity;
    float enter = -kInfinity, leave = kInfinity;
    for (int i = 0; i < 3; ++i) {
        const float start = Dot(offset, axes[i]), speed = Dot(along, axes[i]);
        if (std::abs(speed) < 1e-5f) {
            if (std::abs(start) > half[i]) return kInfinity;
            continue;
        }
        const float a = (-half[i] - start) / speed, b = (half[i] - start) / speed;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
        if (enter > leave) return kInfinity;
    }
    return enter < 0 ? kInfinity : enter;
}

SkyView::SkyView(const std::vector<Blocker>& blockers, Vec3 centre, float radius, Vec3 moonDirection)
    : moon(moonDirection.Normalized()) {
    for (const Blocker& blocker : blockers) {
        const Vec3 to = blocker.centre - centre;
        const float distance = to.Length(), ahead = Dot(to, moon), reach = radius + blocker.radius;
        if (distance < reach + kReach) near.push_back(&blocker);
        const float aside = std::sqrt(std::max(0.0f, distance * distance - ahead * ahead));
        // The farther away a blocker is, the farther it may be aside, because Moonlight spreads its rays.
        if (ahead > -reach && aside < reach + 0.1f * std::max(0.0f, ahead)) towardsMoon.push_back(&blocker);
    }
}

float SkyView::OpenSky(Vec3 place, Vec3 normal) {
    static const auto skyRays = MakeSkyRays();
    const Vec3 side = Cross(normal, std::abs(normal.y) < 0.9f ? Vec3::Up() : Vec3::Right()).Normalized();
    const Vec3 other = Cross(normal, side), from = Above(place, normal);
    nearest.clear();
    for (const Blocker* blocker : near)
        if (Distance(blocker->centre, from) < blocker->radius + kReach) nearest.push_back(blocker);
    float open = 0;
    for (const Vec3& ray : skyRays) {
        const Vec3 along = side * ray.x + normal * ray.y + other * ray.z;
        float free = kReach;
        for (const Blocker* blocker : nearest) free = std::min(free, blocker->DistanceAlong(from, along));
        open += free / kReach / kSkyRays;
    }
    return std::pow(open, 1.25f);  // makes half-shaded places a little darker
}

// Six rays go to different places around the moon, so that shadows have soft edges.
float SkyView::Moonlight(Vec3 place, Vec3 normal) {
    constexpr int kRays = 6;
    constexpr float kSpread = 0.07f;  // how far a ray can be from the straight line to the moon, a metre away
    const Vec3 from = Above(place, normal);
    nearest.clear();
    for (const Blocker* blocker : towardsMoon) {
        const Vec3 to = blocker->centre - from;
        const float ahead = Dot(to, moon), reach = blocker->radius + kSpread * std::max(0.0f, ahead);
        if (ahead > -blocker->radius && to.SquaredLength() - ahead * ahead < reach * reach)
            nearest.push_back(blocker);
    }
    int seen = 0;
    for (int ray = 0; ray < kRays; ++ray) {
        const Vec3 spread{static_cast<float>(ray % 3 - 1) * 0.05f,
                          (static_cast<float>(ray / 3) - 0.5f) * 0.07f, 0};
        const Vec3 along = (moon + spread).Normalized();
        // A surface that faces away only a little still gets moonlight.
        const bool facesAway = Dot(along, normal) < -0.15f;
        if (facesAway) continue;
        const bool isBlocked = std::ranges::any_of(
            nearest, [&](const Blocker* blocker) { return blocker->DistanceAlong(from, along) < kInfinity; });
        if (!isBlocked) ++seen;
    }
    return static_cast<float>(seen) / kRays;
}

}  // namespace engine
