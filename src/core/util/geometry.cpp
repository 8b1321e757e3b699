#include "core/util/geometry.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/error.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"

namespace Orvale::DUtil {

using engine::Physics, engine::Random, engine::RandomSource, engine::Rotation;

// ---- Curves

Vec3 CalculateQuadraticBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
    const float u = 1 - t;
    return p0 * (u * u) + p1 * (2 * u * t) + p2 * (t * t);
}

Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

namespace {

// The middle between the origin and a point just before the end.
Vec3 MiddleOf(Vec3 origin, Vec3 end, Vec3 direction) {
    constexpr float kBeforeEnd = 0.1f;  // metres
    return (origin + end - direction * kBeforeEnd) * 0.5f;
}

// Moves the middle by `height` at right angles to the way and to `axis`.
Vec3 BesideMiddle(Vec3 origin, Vec3 end, Vec3 axis, float height) {
    const Vec3 direction = (end - origin).Normalized();
    return MiddleOf(origin, end, direction) + Cross(direction, axis).Normalized() * height;
}

Vec3 TurnAboutUp(Vec3 v, float degrees) { return Rotation::AngleAxis(degrees, Vec3::Up()) * v; }

}  // namespace

Vec3 CalMidPointLeft(Vec3 origin, Vec3 end, float height) {
    return BesideMiddle(origin, end, Vec3::Up(), height);
}
Vec3 CalMidPointRight(Vec3 origin, Vec3 end, float height) {
    return BesideMiddle(origin, end, -Vec3::Up(), height);
}
Vec3 CalMidPointRandomDir(Vec3 origin, Vec3 end, float height) {
    const float side = Random::Range(-1.0f, 1.0f);  // only the sign matters
    return BesideMiddle(origin, end, Vec3::Up() * side, height);
}

Vec3 CalMidPoint(Vec3 origin, Vec3 end, Vec3 normal, float height) {
    const Vec3 direction = (end - origin).Normalized();
    const Vec3 aside = Cross(direction, Cross(direction, normal));
    const Rotation toAnySide = Rotation::AngleAxis(Random::Range(0.0f, 360.0f), direction);
    return MiddleOf(origin, end, direction) + toAnySide * aside * height;
}

// ---- Around the player

std::pair<Vec3, Vec3> TwoPosAppearInfrontPlayer(Vec3 origin, Vec3 forward, float distance, float angle,
                                                float height) {
    const Vec3 ahead = forward.Flat() * distance, base = origin + Vec3(0, height, 0);
    return {base + TurnAboutUp(ahead, -angle), base + TurnAboutUp(ahead, angle)};
}

Vec3 PointBehindPlayer(Vec3 origin, Vec3 forward, float distance, float angle, float height) {
    return origin + Vec3(0, height, 0) + TurnAboutUp(-forward.Flat() * distance, angle);
}

Vec3 GetRotatedVectorByAxis(Vec3 vector, Vec3 axis, float angle) {
    return Rotation::AngleAxis(angle, axis) * vector;
}

// ---- Sets of points

namespace {

// The plane at right angles to a way. Two directions that are at right angles to each other span it.
struct Across {
    Vec3 side, up;

    Across(Vec3 from, Vec3 to) {
        constexpr float kAlmostVertical = 0.99f;
        const Vec3 direction = (to - from).Normalized();
        const bool isVertical = std::abs(direction.y) >= kAlmostVertical;
        side = isVertical ? Vec3::Right() : Cross(direction, Vec3::Up()).Normalized();
        up = Cross(direction, side).Normalized();
    }
    // A point on a circle in the plane, relative to the circle's centre.
    Vec3 At(float radians, float radius) const {
        return (side * std::cos(radians) + up * std::sin(radians)) * radius;
    }
};

}  // namespace

std::array<Vec3, 4> GetSquareCorners(Vec3 from, Vec3 to, float size) {
    constexpr float kSquareRootOf2 = 1.4142135f;
    const Across across(from, to);
    const Vec3 side = across.side * (size / kSquareRootOf2), up = across.up * (size / kSquareRootOf2);
    return {to + side + up, to - side + up, to - side - up, to + side - up};
}

Points GetCirclePoints(Vec3 from, Vec3 to, float size, int count) {
    const Across across(from, to);
    Points points;
    for (int i = 0; i < count; ++i) {
        const float radians = 2 * engine::kPi / static_cast<float>(count) * static_cast<float>(i);
        points.push_back(to + across.At(radians, size));
    }
    return points;
}

Points GetStarPoints(Vec3 from, Vec3 to, float outerSize, float innerSize, int count) {
    if (count < 4 || count % 2) return {};
    const Across across(from, to);
    Points points;
    for (int i = 0; i < count; ++i) {
        const float radians = engine::kPi / static_cast<float>(count / 2) * static_cast<float>(i);
        points.push_back(to + across.At(radians, i % 2 ? innerSize : outerSize));
    }
    return points;
}

Points GetFanPoints(Vec3 origin, float radius, Vec3 direction, float angle, int count) {
    const Vec3 ahead = direction.Normalized() * radius;
    if (count == 1) return {origin + ahead};
    const Vec3 across = TurnAboutUp(ahead, 90);
    Points points;
    for (int i = 0; i < count; ++i) {
        const float degrees = angle / static_cast<float>(count - 1) * static_cast<float>(i) - angle / 2;
        const float radians = degrees / engine::kDegreesPerRadian;
        points.push_back(origin + ahead * std::cos(radians) + across * std::sin(radians));
    }
    return points;
}

Points GenerateCirclePoints(Vec3 centre, int count, float radius) {
    Points points;
    for (int i = 0; i < count; ++i) {
        const float radians = 2 * engine::kPi / static_cast<float>(count) * static_cast<float>(i);
        points.push_back(centre + Vec3(std::cos(radians), 0, std::sin(radians)) * radius);
    }
    return points;
}

Points PositionWithSameDistance(Vec3 start, Vec3 direction, int count, float spacing) {
    const Vec3 left = Cross(direction, Vec3::Up()).Normalized() * spacing;
    const bool hasMiddle = count % 2;
    const float first = hasMiddle ? 1 : 0.5f;  // from `start` to the first point of a side, in spacings
    Points points;
    for (const Vec3 side : {left, -left})
        for (int i = 0; i < count / 2; ++i) points.push_back(start + side * (first + static_cast<float>(i)));
    if (hasMiddle) points.push_back(start);
    return points;
}

Points GetPathWithDistance(const Points& path, float distance) {
    if (path.size() < 2) return path;
    Points part{path[0]};
    for (std::size_t i = 1; i < path.size(); ++i) {
        const float length = Distance(path[i - 1], path[i]);
        if (distance < length) {
            part.push_back(path[i - 1] + (path[i] - path[i - 1]).Normalized() * distance);
            break;
        }
        part.push_back(path[i]);
        distance -= length;
    }
    return part;
}

Points GetImpactPoints(Vec3 start, Vec3 end, LayerMask ground) {
    constexpr int NUM_IMPACT_POINT = 10;
    constexpr float kSearchDepth = 15;  // metres below the line
    // The searches start from a line that ends a metre above `end`.
    const Vec3 step = (end + Vec3::Up() - start) / NUM_IMPACT_POINT;
    Points path;
    for (int i = 0; i < NUM_IMPACT_POINT; ++i) {
        const Vec3 onLine = start + step * static_cast<float>(i);
        const auto hit = Physics::Raycast(onLine, -Vec3::Up(), kSearchDepth, ground);
        if (hit) path.push_back(hit->point);
    }
    if (path.size() > 2) {
        // The last point moves on by this many metres. A short path is extended more than a long one.
        constexpr float kShortPath = 8, kBeyondShortPath = 10, kBeyondLongPath = 5;
        const Vec3 whole = path.back() - path.front();
        path.back() +=
            whole.Normalized() * (whole.Length() <= kShortPath ? kBeyondShortPath : kBeyondLongPath);
    }
    return path;
}

// ---- Random values

Vec3 RandomVectorInCone(Vec3 coneDirection, float coneAngle) {
    // Tries random points until one lies in the cone. In a narrow cone all attempts can fail. Then the middle
    // of the cone is the result.
    constexpr int kMostAttempts = 101;
    for (int i = 0; i < kMostAttempts; ++i) {
        const Vec3 point = Random::InsideUnitSphere();
        if (Angle(coneDirection, point) <= coneAngle) return point;
    }
    return coneDirection;
}

Vec3 RandomPosition(int seed, float frequency, float amplitude) {
    RandomSource source(static_cast<std::uint64_t>(seed));
    const auto drift = [&](float axis) {
        const float noise = engine::PerlinNoise(axis, source.Value() + engine::Time::Now() * frequency);
        return (2 * noise - 1) * amplitude;
    };
    // Each call takes the next random number of `source`, so the order of the calls matters.
    const float x = drift(0), y = drift(1), z = drift(2);
    return {x, y, z};
}

int GetRandomWeight(const std::vector<float>& weights) {
    if (weights.empty()) throw engine::Error("there are no weights to pick by");
    float target = Random::Value() * std::accumulate(weights.begin(), weights.end(), 0.0f);
    for (std::size_t i = 0; i < weights.size(); ++i) {
        if (target < weights[i]) return static_cast<int>(i);
        target -= weights[i];
    }
    return static_cast<int>(weights.size()) - 1;
}

// ---- Numbers

float Remap(float s, float a1, float a2, float b1, float b2) { return b1 + (s - a1) * (b2 - b1) / (a2 - a1); }

float RemapClamp(float s, float a1, float a2, float b1, float b2) {
    return std::clamp(Remap(s, a1, a2, b1, b2), std::min(b1, b2), std::max(b1, b2));
}

std::vector<float> GetRateScale(const std::vector<float>& rates) {
    std::vector<float> sums(rates.size());
    std::partial_sum(rates.begin(), rates.end(), sums.begin());
    return sums;
}

}  // namespace Orvale::DUtil
