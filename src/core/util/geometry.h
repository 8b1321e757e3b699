#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/layers.h"

// Places for skills, bosses and things that fly. Angles are degrees.
namespace Orvale::DUtil {

using engine::LayerMask, engine::Vec3;
using Points = std::vector<Vec3>;

// ---- Curves
Vec3 CalculateQuadraticBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2);
Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);
// The middle of a way, moved aside by `height`.
Vec3 CalMidPointLeft(Vec3 origin, Vec3 end, float height);
Vec3 CalMidPointRight(Vec3 origin, Vec3 end, float height);
Vec3 CalMidPointRandomDir(Vec3 origin, Vec3 end, float height);
Vec3 CalMidPoint(Vec3 origin, Vec3 end, Vec3 normal, float height);  // to any side

// ---- Around the player; `height` counts from the origin's
std::pair<Vec3, Vec3> TwoPosAppearInfrontPlayer(Vec3 origin, Vec3 forward, float distance, float angle,
                                                float height);
Vec3 PointBehindPlayer(Vec3 origin, Vec3 forward, float distance, float angle, float height);
Vec3 GetRotatedVectorByAxis(Vec3 vector, Vec3 axis, float angle);

// ---- Sets of points: around `to`, across the way from `from`
std::array<Vec3, 4> GetSquareCorners(Vec3 from, Vec3 to, float size);
Points GetCirclePoints(Vec3 from, Vec3 to, float size, int count);
// None for an odd count, or one below 4.
Points GetStarPoints(Vec3 from, Vec3 to, float outerSize, float innerSize, int count);
Points GetFanPoints(Vec3 origin, float radius, Vec3 direction, float angle, int count);
Points GenerateCirclePoints(Vec3 centre, int count, float radius);  // on the ground
// A row across the direction.
Points PositionWithSameDistance(Vec3 start, Vec3 direction, int count, float spacing);
Points GetPathWithDistance(const Points& path, float distance);  // its first part
// Along the ground below a line, and some metres beyond its end. Empty where there is no ground.
Points GetImpactPoints(Vec3 start, Vec3 end, LayerMask ground);

// ---- Chance
// Not further from the direction than the angle, and not longer than 1. Where the cone stands doesn't matter.
Vec3 RandomVectorInCone(Vec3 coneDirection, float coneAngle);
inline Vec3 RandomVectorInCone(Vec3 /*conePosition*/, Vec3 coneDirection, float coneAngle) {
    return RandomVectorInCone(coneDirection, coneAngle);
}
// A smooth drift with the time; each seed has its own.
Vec3 RandomPosition(int seed, float frequency, float amplitude);
int GetRandomWeight(const std::vector<float>& weights);  // the index, as often as its weight says

// ---- Numbers
float Remap(float s, float a1, float a2, float b1, float b2);
float RemapClamp(float s, float a1, float a2, float b1, float b2);
std::vector<float> GetRateScale(const std::vector<float>& rates);  // running sums

}  // namespace Orvale::DUtil
