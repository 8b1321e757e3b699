#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/layers.h"

// Curves, sets of points and random directions, for skills, bosses and things that fly. Angles are in
// degrees, lengths in metres.
namespace Orvale::DUtil {

using engine::LayerMask, engine::Vec3;
using Points = std::vector<Vec3>;

// ---- Curves. `t` is the place on the curve, from 0 at p0 to 1 at the last point.
Vec3 CalculateQuadraticBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2);
Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);
// The control point of a quadratic curve: the middle between origin and end, moved sideways by `height`.
Vec3 CalMidPointLeft(Vec3 origin, Vec3 end, float height);
Vec3 CalMidPointRight(Vec3 origin, Vec3 end, float height);
Vec3 CalMidPointRandomDir(Vec3 origin, Vec3 end, float height);  // to the left or to the right
// Moves the middle in a random direction at right angles to the way, for example upwards. `normal` must have
// the length 1 and be at right angles to the way, or else the middle moves by less than `height`.
Vec3 CalMidPoint(Vec3 origin, Vec3 end, Vec3 normal, float height);

// ---- Points near the player, who stands at `origin`. `height` is the height above him.
// One point on the left and one on the right, each turned away from `forward` by `angle`.
std::pair<Vec3, Vec3> TwoPosAppearInfrontPlayer(Vec3 origin, Vec3 forward, float distance, float angle,
                                                float height);
// The point is exactly behind him for an `angle` of 0. Other angles turn it about him.
Vec3 PointBehindPlayer(Vec3 origin, Vec3 forward, float distance, float angle, float height);
Vec3 GetRotatedVectorByAxis(Vec3 vector, Vec3 axis, float angle);

// ---- Sets of points. The first three sets lie around `to`, in a plane at right angles to the way from
// `from`.
std::array<Vec3, 4> GetSquareCorners(Vec3 from, Vec3 to, float size);  // `size` is half the diagonal
Points GetCirclePoints(Vec3 from, Vec3 to, float size, int count);     // `size` is the radius
// The tips of a star and the corners between them. `count` is the number of both together. If `count` is odd
// or below 4, there are no points.
Points GetStarPoints(Vec3 from, Vec3 to, float outerSize, float innerSize, int count);
// Points on a part of a circle. `angle` is the angle between the first and the last point, and `direction`
// points to the middle between them.
Points GetFanPoints(Vec3 origin, float radius, Vec3 direction, float angle, int count);
Points GenerateCirclePoints(Vec3 centre, int count, float radius);  // a circle that lies flat
// A row at right angles to `direction`, with `start` in its middle. The result contains the points of one
// side, then those of the other side, and at last the middle one if `count` is odd.
Points PositionWithSameDistance(Vec3 start, Vec3 direction, int count, float spacing);
Points GetPathWithDistance(const Points& path, float distance);  // the first `distance` metres of a path
// A path on the ground below the line from start to end. The path goes on for some metres beyond the end.
// Without ground it is empty.
Points GetImpactPoints(Vec3 start, Vec3 end, LayerMask ground);

// ---- Random values
// A vector of at most the length 1, whose direction differs from `coneDirection` by at most `coneAngle`.
Vec3 RandomVectorInCone(Vec3 coneDirection, float coneAngle);
// The position is ignored, because it makes no difference to a direction.
inline Vec3 RandomVectorInCone(Vec3 /*conePosition*/, Vec3 coneDirection, float coneAngle) {
    return RandomVectorInCone(coneDirection, coneAngle);
}
// An offset for things that float about. It changes smoothly with the game's time, by up to `amplitude` along
// each axis. Things with different seeds move differently.
Vec3 RandomPosition(int seed, float frequency, float amplitude);
// Gives a random index; twice the weight makes an index twice as likely.
int GetRandomWeight(const std::vector<float>& weights);

// ---- Numbers
// Converts a number from the range a1 to a2 into the range b1 to b2. The result of RemapClamp never leaves
// the second range.
float Remap(float s, float a1, float a2, float b1, float b2);
float RemapClamp(float s, float a1, float a2, float b1, float b2);
std::vector<float> GetRateScale(const std::vector<float>& rates);  // running sums: {1, 2, 3} gives {1, 3, 6}

}  // namespace Orvale::DUtil
