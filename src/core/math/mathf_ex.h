#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/math/matrix.h"

// Mathematical functions: easing, vectors, number bases, and the geometry that decides whether a bullet or a
// blast hits a part of an enemy.
namespace VAzaveziru::MathfEx {

using engine::Vec2, engine::Vec3, engine::Vec4;

inline constexpr float PI = 3.1415927f;
inline constexpr float HALF_PI = 1.5707964f;
inline constexpr float TWO_PI = 6.2831855f;
inline constexpr float DEGREE_PER_PI = 57.2957763671875f;  // despite its name, the degrees of a radian
inline constexpr float SMALL_NUM = 1e-6f;                  // anything smaller counts as 0

// ---- Easing: each function gives `start` for t = 0 and `end` for t = 1
float Lerp(float start, float end, float t);     // at constant speed; goes on beyond `start` and `end`
float Hermite(float start, float end, float t);  // slow at both ends
float Sinerp(float start, float end, float t);   // slow at the end
float Coserp(float start, float end, float t);   // slow at the start
float Berp(float start, float end, float t);     // swings past `end` and back
Vec3 Lerp(Vec3 start, Vec3 end, float t);
Vec3 Hermite(Vec3 start, Vec3 end, float t);
Vec3 Sinerp(Vec3 start, Vec3 end, float t);
Vec3 Coserp(Vec3 start, Vec3 end, float t);
Vec3 Berp(Vec3 start, Vec3 end, float t);
// The height of a bouncing ball at the time x, from 0 to 1. At x = 1 the ball lies still.
float Bounce(float x);
// Turns from one angle to another, in degrees and by the shorter way. Here `value` is the time from 0 to 1.
float Clerp(float start, float end, float value);
// Gives the position after `deltaTime` seconds on a straight way to the target, which is reached after about
// `smoothTime` seconds. The caller keeps `currentSpeed` for the next call.
Vec3 SmoothDamp(Vec3 current, Vec3 target, float& currentSpeed, float smoothTime, float maxSpeed,
                float deltaTime);

// ---- Comparisons and vectors

// Unlike std::clamp, this also works with a minimum above the maximum.
template <class T>
T Clamp(T value, T minimum, T maximum) {
    if (maximum < value) return maximum;
    return value < minimum ? minimum : value;
}
// Whether two values are less than `range` apart.
bool Approx(float val, float about, float range);
bool Approx(Vec3 val, Vec3 about, float range);
// The nearest point to `point`. For NearestPoint the line is endless. NearestPointStrict stays between
// lineStart and lineEnd.
Vec3 NearestPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 point);
Vec3 NearestPointStrict(Vec3 lineStart, Vec3 lineEnd, Vec3 point);
float AngleBetweenVectors(Vec2 vector1, Vec2 vector2);  // degrees from -180 to 180
// Distance and direction on the ground, without the difference in height.
float GetPlanarDistance(Vec3 vector1, Vec3 vector2);
Vec3 GetPlanarDirection(Vec3 position, Vec3 target);
Vec3 GetForwardVector(const engine::Rotation& q);
Vec3 GetUpVector(const engine::Rotation& q);
Vec3 GetRightVector(const engine::Rotation& q);

// The points p with Dot(normal, p) + distance = 0.
struct Plane {
    Vec3 normal;
    float distance = 0;
};
// The sides of the space that a camera sees: left, right, bottom, top, near and far. `m` is the matrix that
// turns points of the world into points of the picture.
std::array<Plane, 6> GetFrustrumPlanes(const engine::Matrix& m);
Plane NormalizedPlaneFromVector(const Vec4& v);  // x, y and z are the normal, w is the distance

// ---- Number bases from 2 to 36
std::string DecimalToArbitrarySystem(std::int64_t decimalNumber, int radix);
// Converts a number of any length from one base to another. If the input is wrong, the result is the text of
// an error in place of the number.
std::string BaseConvert(int from, int to, std::string_view s);

// ---- Intersections and distances. The parts of enemies that can be hit are capsules: wFirstPt and wLastPt
// are the ends of the axis of such a capsule, and wRadius is its radius.
inline constexpr float kMiss = std::numeric_limits<float>::max();  // the distance when nothing is hit

// Whether the segment from p1 to p2 crosses the one from p3 to p4. Parallel segments never cross.
bool FasterLineSegmentIntersection(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4);

inline constexpr int kAtFirstPoint = 1, kAtSecondPoint = 2, kBetweenPoints = 4;
// The squared distance from a point to a segment. `closestPoint` becomes one of the constants above, and
// tells which part of the segment is nearest.
float SqrDistancePointToSegment(Vec3 point, Vec3 lineP1, Vec3 lineP2, int& closestPoint);

// The squared distance between two segments, and the point of each that is closest to the other.
float SqrDistanceSegmentToSegment(Vec3 start1, Vec3 end1, Vec3 start2, Vec3 end2, Vec3& closestPt1,
                                  Vec3& closestPt2);
// Does the same for the segments P1 to Q1 and P2 to Q2. These segments may also have no length.
float SegmentSegmentMinDistanceSquared(Vec3 P1, Vec3 Q1, Vec3 P2, Vec3 Q2, Vec3& closestPoint1,
                                       Vec3& closestPoint2);

// The next three functions give the distance from lineStart to the first place where the segment passes
// through the surface, or kMiss. A segment that lies completely inside is a miss.
float SphereLineIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float sphereRadius,
                             Vec3& hitPoint);
// The cylinder is open: a segment can pass through its ends without a hit.
float LineCylinderIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                               Vec3& hitPoint);
float LineCapsuleIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                              Vec3& hitPoint);
// The next two do the same for a sphere and an open cylinder, but the result is the square of the distance.
float IntersectLineWithSphere(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float radius, Vec3& hitPoint);
float IntersectLineWithCapsuleCylinder(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt,
                                       float radius, Vec3& hitPoint);
// For a flying sphere, such as a thick bullet: it has the radius lineRadius and flies from lineStart to
// lineEnd. Gives the square of the distance that it flies until it touches the capsule, or kMiss. `hitPoint`
// is the touched point of the capsule.
float CapsuleCapsuleClosestIntersection(Vec3 lineStart, Vec3 lineEnd, float lineRadius, Vec3 wFirstPt,
                                        Vec3 wLastPt, float wRadius, Vec3& hitPoint);
// Whether two capsules touch. `hitPoint` is the middle between the closest points of their axes.
bool CheckCapsuleCapsuleHitPoint(Vec3 A1, Vec3 B1, float radius1, Vec3 A2, Vec3 B2, float radius2,
                                 Vec3& hitPoint);
// Whether the segment from P1 to P2 touches a capsule. `hitPoint` is the segment's point that is closest to
// the capsule's axis.
bool CheckLineCapsuleHitPoint(Vec3 P1, Vec3 P2, Vec3 A, Vec3 B, float radius, Vec3& hitPoint);

}  // namespace VAzaveziru::MathfEx
