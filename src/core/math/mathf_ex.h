#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/math/matrix.h"

// Numeric functions of the in-house library: easing, vectors, number bases, and the exact tests behind the
// hits of a battle.
namespace VAzaveziru::MathfEx {

using engine::Vec2, engine::Vec3, engine::Vec4;

inline constexpr float PI = 3.1415927f;
inline constexpr float HALF_PI = 1.5707964f;
inline constexpr float TWO_PI = 6.2831855f;
inline constexpr float DEGREE_PER_PI = 57.2957763671875f;
inline constexpr float SMALL_NUM = 1e-6f;

// ---- Easing: from `start` at t = 0 to `end` at 1
float Lerp(float start, float end, float t);  // not clamped
float Hermite(float start, float end, float t);
float Sinerp(float start, float end, float t);
float Coserp(float start, float end, float t);
float Berp(float start, float end, float t);  // overshoots and settles
Vec3 Lerp(Vec3 start, Vec3 end, float t);
Vec3 Hermite(Vec3 start, Vec3 end, float t);
Vec3 Sinerp(Vec3 start, Vec3 end, float t);
Vec3 Coserp(Vec3 start, Vec3 end, float t);
Vec3 Berp(Vec3 start, Vec3 end, float t);
float Bounce(float x);
float Clerp(float start, float end, float value);  // degrees, the short way round
Vec3 SmoothDamp(Vec3 current, Vec3 target, float& currentSpeed, float smoothTime, float maxSpeed,
                float deltaTime);

// ---- Comparisons and vectors
template <class T>
T Clamp(T value, T minimum, T maximum) {  // the maximum decides first, should the two be exchanged
    if (maximum < value) return maximum;
    return value < minimum ? minimum : value;
}
bool Approx(float val, float about, float range);
bool Approx(Vec3 val, Vec3 about, float range);
Vec3 NearestPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 point);        // on the endless line
Vec3 NearestPointStrict(Vec3 lineStart, Vec3 lineEnd, Vec3 point);  // on the segment
float AngleBetweenVectors(Vec2 vector1, Vec2 vector2);              // signed degrees
float GetPlanarDistance(Vec3 vector1, Vec3 vector2);
Vec3 GetPlanarDirection(Vec3 position, Vec3 target);
Vec3 GetForwardVector(const engine::Rotation& q);
Vec3 GetUpVector(const engine::Rotation& q);
Vec3 GetRightVector(const engine::Rotation& q);

struct Plane {
    Vec3 normal;
    float distance = 0;
};
std::array<Plane, 6> GetFrustrumPlanes(const engine::Matrix& m);
Plane NormalizedPlaneFromVector(const Vec4& v);

// ---- Number bases from 2 to 36
std::string DecimalToArbitrarySystem(std::int64_t decimalNumber, int radix);
// Of any length. What is wrong with the input comes back as a text in place of the number.
std::string BaseConvert(int from, int to, std::string_view s);

// ---- Who meets whom. A distance is kMiss when there is no hit.
inline constexpr float kMiss = std::numeric_limits<float>::max();

bool FasterLineSegmentIntersection(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4);
// `closestPoint` is 1 for lineP1, 2 for lineP2, 4 for a point between them.
float SqrDistancePointToSegment(Vec3 point, Vec3 lineP1, Vec3 lineP2, int& closestPoint);
float SqrDistanceSegmentToSegment(Vec3 start1, Vec3 end1, Vec3 start2, Vec3 end2, Vec3& closestPt1,
                                  Vec3& closestPt2);
// The same, sound for segments without a length too.
float SegmentSegmentMinDistanceSquared(Vec3 P1, Vec3 Q1, Vec3 P2, Vec3 Q2, Vec3& closestPoint1,
                                       Vec3& closestPoint2);

// The first crossing of a surface on the way from lineStart to lineEnd. A segment inside crosses none.
float SphereLineIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float sphereRadius,
                             Vec3& hitPoint);
// The side alone, without caps.
float LineCylinderIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                               Vec3& hitPoint);
float LineCapsuleIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                              Vec3& hitPoint);
// The same with squared distances.
float IntersectLineWithSphere(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float radius, Vec3& hitPoint);
float IntersectLineWithCapsuleCylinder(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt,
                                       float radius, Vec3& hitPoint);
// A sphere of lineRadius flies along the line: the squared distance to its first contact, and the point of
// the capsule's surface there.
float CapsuleCapsuleClosestIntersection(Vec3 lineStart, Vec3 lineEnd, float lineRadius, Vec3 wFirstPt,
                                        Vec3 wLastPt, float wRadius, Vec3& hitPoint);
bool CheckCapsuleCapsuleHitPoint(Vec3 A1, Vec3 B1, float radius1, Vec3 A2, Vec3 B2, float radius2,
                                 Vec3& hitPoint);
bool CheckLineCapsuleHitPoint(Vec3 P1, Vec3 P2, Vec3 A, Vec3 B, float radius, Vec3& hitPoint);

}  // namespace VAzaveziru::MathfEx
