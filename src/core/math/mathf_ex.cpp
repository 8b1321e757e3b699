#include "core/math/mathf_ex.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/error.h"

namespace VAzaveziru::MathfEx {

using engine::Clamp01;

// ---- Easing

namespace {

constexpr float kEasingPi = 3.141593f;  // rounded to six decimals, and so a little more than PI

// Each of these turns the elapsed part of the time into the covered part of the way.
float HermiteFactor(float t) { return Clamp01(t * t * (3 - 2 * t)); }
float SineFactor(float t) { return Clamp01(std::sin(t * kEasingPi * 0.5f)); }
float CosineFactor(float t) { return Clamp01(1 - std::cos(t * kEasingPi * 0.5f)); }
// Swings beyond 1 and back, and ends at 1. The constants only shape the swing.
float BounceInFactor(float t) {
    t = Clamp01(t);
    const float swing = std::sin(t * kEasingPi * (0.2f + 2.5f * t * t * t));
    return (swing * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
}

}  // namespace

float Lerp(float start, float end, float t) { return end * t + (1 - t) * start; }
float Hermite(float start, float end, float t) { return start + (end - start) * HermiteFactor(t); }
float Sinerp(float start, float end, float t) { return start + (end - start) * SineFactor(t); }
float Coserp(float start, float end, float t) { return start + (end - start) * CosineFactor(t); }
float Berp(float start, float end, float t) { return start + (end - start) * BounceInFactor(t); }
Vec3 Lerp(Vec3 start, Vec3 end, float t) { return end * t + (1 - t) * start; }
Vec3 Hermite(Vec3 start, Vec3 end, float t) { return start + (end - start) * HermiteFactor(t); }
Vec3 Sinerp(Vec3 start, Vec3 end, float t) { return start + (end - start) * SineFactor(t); }
Vec3 Coserp(Vec3 start, Vec3 end, float t) { return start + (end - start) * CosineFactor(t); }
Vec3 Berp(Vec3 start, Vec3 end, float t) { return start + (end - start) * BounceInFactor(t); }

float Bounce(float x) { return std::abs(std::sin(6.28f * (x + 1) * (x + 1)) * (1 - x)); }

float Clerp(float start, float end, float value) {
    if (end - start < -180) return start + (360 - start + end) * value;
    if (end - start > 180) return start - (360 - end + start) * value;
    return start + (end - start) * value;
}

Vec3 SmoothDamp(Vec3 current, Vec3 target, float& currentSpeed, float smoothTime, float maxSpeed,
                float deltaTime) {
    const Vec3 toTarget = target - current;
    const float distance =
        engine::SmoothDamp(toTarget.Length(), /*to=*/0, currentSpeed, smoothTime, maxSpeed, deltaTime);
    return target - toTarget.Normalized() * distance;
}

// ---- Comparisons and vectors

bool Approx(float val, float about, float range) { return std::abs(val - about) < range; }
bool Approx(Vec3 val, Vec3 about, float range) { return (val - about).SquaredLength() < range * range; }

Vec3 NearestPoint(Vec3 lineStart, Vec3 lineEnd, Vec3 point) {
    const Vec3 direction = (lineEnd - lineStart).Normalized();
    // The divisor is 1, apart from rounding errors.
    return lineStart + direction * (Dot(point - lineStart, direction) / Dot(direction, direction));
}

Vec3 NearestPointStrict(Vec3 lineStart, Vec3 lineEnd, Vec3 point) {
    const Vec3 direction = (lineEnd - lineStart).Normalized();
    const float along = Dot(point - lineStart, direction) / Dot(direction, direction);
    return lineStart + direction * std::clamp(along, 0.0f, Distance(lineStart, lineEnd));
}

float AngleBetweenVectors(Vec2 vector1, Vec2 vector2) {
    float angle = std::atan2(vector2.y, vector2.x) - std::atan2(vector1.y, vector1.x);
    while (angle > PI) angle -= TWO_PI;
    while (angle < -PI) angle += TWO_PI;
    return angle * DEGREE_PER_PI;
}

float GetPlanarDistance(Vec3 vector1, Vec3 vector2) { return (vector1 - vector2).Flat().Length(); }
Vec3 GetPlanarDirection(Vec3 position, Vec3 target) { return (target - position).Flat().Normalized(); }
Vec3 GetForwardVector(const engine::Rotation& q) { return q.Forward(); }
Vec3 GetUpVector(const engine::Rotation& q) { return q.Up(); }
Vec3 GetRightVector(const engine::Rotation& q) { return q.Right(); }

std::array<Plane, 6> GetFrustrumPlanes(const engine::Matrix& m) {
    constexpr int kX = 0, kY = 1, kZ = 2, kW = 3;  // rows of the matrix
    // The planes of an axis are the sum and the difference of its row and the last row.
    const auto plane = [&m](int row, float sign) {
        const auto sum = [&](int column) { return m.m[4 * column + kW] + sign * m.m[4 * column + row]; };
        return NormalizedPlaneFromVector({sum(0), sum(1), sum(2), sum(3)});
    };
    return {plane(kX, 1), plane(kX, -1), plane(kY, 1), plane(kY, -1), plane(kZ, 1), plane(kZ, -1)};
}

Plane NormalizedPlaneFromVector(const Vec4& v) {
    const Vec3 normal{v.x, v.y, v.z};
    const float scale = 1 / normal.Length();
    return {(normal * scale).Normalized(), v.w * scale};
}

// ---- Number bases

namespace {

constexpr std::string_view kDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

}  // namespace

std::string DecimalToArbitrarySystem(std::int64_t decimalNumber, int radix) {
    if (radix < 2 || radix > 36) throw engine::Error("The radix must be >= 2 and <= 36");
    const auto base = static_cast<std::uint64_t>(radix);
    // An unsigned number can hold the size of the lowest negative number as well.
    auto rest = static_cast<std::uint64_t>(decimalNumber);
    if (decimalNumber < 0) rest = -rest;
    std::string text;  // the lowest digit first
    do {
        text.push_back(kDigits[rest % base]);
        rest /= base;
    } while (rest > 0);
    if (decimalNumber < 0) text.push_back('-');
    std::ranges::reverse(text);
    return text;
}

std::string BaseConvert(int from, int to, std::string_view s) {
    if (s.empty()) return "Error: Nothing in Input String";
    if (from < 2 || from > 36 || to < 2 || to > 36) return "Base requested outside range";
    std::vector<int> input;  // the value of each digit, the highest first
    for (const char letter : s) {
        const char upper = letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 'a' + 'A') : letter;
        const std::size_t digit = kDigits.find(upper);
        if (digit == kDigits.npos) return "Error: Input string must only contain any of 0-9 or A-Z";
        input.push_back(static_cast<int>(digit));
    }
    if (std::ranges::max(input) >= from) return "Error: Not a valid number for this input base";

    // For each digit of the input, the result is multiplied by the old base, and the digit is added.
    std::vector<int> result{0};  // the lowest digit first
    for (int carry : input) {
        for (int& digit : result) {
            carry += digit * from;
            digit = carry % to;
            carry /= to;
        }
        for (; carry > 0; carry /= to) result.push_back(carry % to);
    }
    std::string text;
    for (auto digit = result.rbegin(); digit != result.rend(); ++digit) text.push_back(kDigits[*digit]);
    const std::size_t leadingZeros = std::min(text.find_first_not_of('0'), text.size() - 1);
    text.erase(0, leadingZeros);
    return text;
}

// ---- Intersections and distances

bool FasterLineSegmentIntersection(Vec2 p1, Vec2 p2, Vec2 p3, Vec2 p4) {
    const Vec2 a = p2 - p1, b = p3 - p4, c = p1 - p3;
    // The lines cross at alpha / denominator of the first segment and beta / denominator of the second. The
    // comparisons below avoid the division. The denominator is 0 for parallel lines.
    const float denominator = a.y * b.x - a.x * b.y;
    const float alpha = b.y * c.x - b.x * c.y, beta = a.x * c.y - a.y * c.x;
    if (denominator > 0) return alpha >= 0 && alpha <= denominator && beta >= 0 && beta <= denominator;
    if (denominator < 0) return alpha <= 0 && alpha >= denominator && beta <= 0 && beta >= denominator;
    return false;
}

float SqrDistancePointToSegment(Vec3 point, Vec3 lineP1, Vec3 lineP2, int& closestPoint) {
    const Vec3 line = lineP2 - lineP1;
    const float along = Dot(point - lineP1, line), squaredLength = Dot(line, line);
    Vec3 nearest;
    if (along <= 0) {
        closestPoint = kAtFirstPoint;
        nearest = lineP1;
    } else if (along >= squaredLength) {
        closestPoint = kAtSecondPoint;
        nearest = lineP2;
    } else {
        closestPoint = kBetweenPoints;
        nearest = lineP1 + line * (along / squaredLength);
    }
    return (point - nearest).SquaredLength();
}

namespace {

// A place along a segment, from 0 at its start to 1 at its end. It is kept as a fraction, because both parts
// may still change before the division.
struct PlaceOnSegment {
    float numerator, denominator;

    float Value() const { return std::abs(numerator) < SMALL_NUM ? 0 : numerator / denominator; }
};

}  // namespace

float SqrDistanceSegmentToSegment(Vec3 start1, Vec3 end1, Vec3 start2, Vec3 end2, Vec3& closestPt1,
                                  Vec3& closestPt2) {
    // u and v run along the segments, and w leads from the second start to the first.
    const Vec3 u = end1 - start1, v = end2 - start2, w = start1 - start2;
    const float a = Dot(u, u), b = Dot(u, v), c = Dot(v, v), d = Dot(u, w), e = Dot(v, w);
    const float determinant = a * c - b * b;
    const bool areParallel = determinant < SMALL_NUM;

    // First find where the endless lines are closest. If that is beyond an end of the first segment, this end
    // counts, with the point of the second line nearest to it. For parallel segments the first start counts.
    PlaceOnSegment first{0, 1}, second{e, c};
    if (!areParallel) {
        first = {b * e - c * d, determinant};
        second = {a * e - b * d, determinant};
        if (first.numerator < 0) {
            first.numerator = 0;
            second = {e, c};
        } else if (first.numerator > first.denominator) {
            first.numerator = first.denominator;
            second = {e + b, c};
        }
    }
    // If the place on the second line is beyond an end of its segment, that end counts, with the point of the
    // first segment nearest to it.
    const auto setFirst = [&](float along) {
        if (along < 0)
            first.numerator = 0;
        else if (along > a)
            first.numerator = first.denominator;
        else
            first = {along, a};
    };
    if (second.numerator < 0) {
        second.numerator = 0;
        setFirst(-d);
    } else if (second.numerator > second.denominator) {
        second.numerator = second.denominator;
        setFirst(b - d);
    }
    const float s = first.Value(), t = second.Value();
    closestPt1 = start1 + u * s;
    closestPt2 = start2 + v * t;
    return (w + u * s - v * t).SquaredLength();
}

float SegmentSegmentMinDistanceSquared(Vec3 P1, Vec3 Q1, Vec3 P2, Vec3 Q2, Vec3& closestPoint1,
                                       Vec3& closestPoint2) {
    constexpr float kEpsilon = std::numeric_limits<float>::denorm_min();
    const Vec3 d1 = Q1 - P1, d2 = Q2 - P2, r = P1 - P2;
    const float a = Dot(d1, d1), e = Dot(d2, d2), f = Dot(d2, r), c = Dot(d1, r);
    float s = 0, t = 0;   // the closest places on the first and on the second segment, from 0 to 1
    if (a <= kEpsilon) {  // the first segment is a point
        if (e > kEpsilon) t = Clamp01(f / e);
    } else if (e <= kEpsilon) {  // the second segment is a point
        s = Clamp01(-c / a);
    } else {
        const float b = Dot(d1, d2), denominator = a * e - b * b;  // 0 for parallel segments
        s = denominator != 0 ? Clamp01((b * f - c * e) / denominator) : 0;
        t = (b * s + f) / e;
        if (t < 0) {
            t = 0;
            s = Clamp01(-c / a);
        } else if (t > 1) {
            t = 1;
            s = Clamp01((b - c) / a);
        }
    }
    closestPoint1 = P1 + d1 * s;
    closestPoint2 = P2 + d2 * t;
    return (closestPoint1 - closestPoint2).SquaredLength();
}

namespace {

// Solves a s² + b s + c = 0, where s is the distance from the start of a segment. Gives the smallest s that
// lies on the segment and for which `isAccepted` returns true, or kMiss. If a line runs along the axis of a
// cylinder, a is 0 and s is not a number. The comparisons then fail, so this is a miss.
template <class IsAccepted>
float FirstCrossing(float a, float b, float c, float length, const IsAccepted& isAccepted) {
    const float discriminant = b * b - 4 * a * c;
    if (discriminant < 0) return kMiss;
    const float root = std::sqrt(discriminant);
    float first = kMiss;
    for (const float s : {(-b - root) / (2 * a), (root - b) / (2 * a)})
        if (s >= 0 && s <= length && s < first && isAccepted(s)) first = s;
    return first;
}

// Sets the hit point for a distance along the line, and gives the distance back.
float SetHit(float distance, Vec3 lineStart, Vec3 direction, Vec3& hitPoint) {
    hitPoint = distance == kMiss ? Vec3() : lineStart + direction * distance;
    return distance;
}

float Squared(float distance) { return distance == kMiss ? kMiss : distance * distance; }

}  // namespace

float SphereLineIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float sphereRadius,
                             Vec3& hitPoint) {
    const Vec3 direction = (lineEnd - lineStart).Normalized(), m = lineStart - sphereCenter;
    const float distance = FirstCrossing(Dot(direction, direction), 2 * Dot(m, direction),
                                         Dot(m, m) - sphereRadius * sphereRadius,
                                         Distance(lineStart, lineEnd), [](float) { return true; });
    return SetHit(distance, lineStart, direction, hitPoint);
}

float LineCylinderIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                               Vec3& hitPoint) {
    const Vec3 direction = (lineEnd - lineStart).Normalized(), m = lineStart - wFirstPt;
    const Vec3 axis = (wLastPt - wFirstPt).Normalized();
    const float height = Distance(wFirstPt, wLastPt);
    const Vec3 across = direction - axis * Dot(direction, axis), aside = m - axis * Dot(m, axis);
    const float distance =
        FirstCrossing(Dot(across, across), 2 * Dot(across, aside), Dot(aside, aside) - wRadius * wRadius,
                      Distance(lineStart, lineEnd), [&](float s) {
                          const float along = Dot(m + direction * s, axis);
                          return along >= 0 && along <= height;
                      });
    return SetHit(distance, lineStart, direction, hitPoint);
}

float LineCapsuleIntersection(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt, float wRadius,
                              Vec3& hitPoint) {
    float nearest = LineCylinderIntersection(lineStart, lineEnd, wFirstPt, wLastPt, wRadius, hitPoint);
    for (const Vec3 end : {wFirstPt, wLastPt}) {
        Vec3 point;
        const float distance = SphereLineIntersection(lineStart, lineEnd, end, wRadius, point);
        if (distance < nearest) {
            nearest = distance;
            hitPoint = point;
        }
    }
    return nearest;
}

float IntersectLineWithSphere(Vec3 lineStart, Vec3 lineEnd, Vec3 sphereCenter, float radius, Vec3& hitPoint) {
    return Squared(SphereLineIntersection(lineStart, lineEnd, sphereCenter, radius, hitPoint));
}

float IntersectLineWithCapsuleCylinder(Vec3 lineStart, Vec3 lineEnd, Vec3 wFirstPt, Vec3 wLastPt,
                                       float radius, Vec3& hitPoint) {
    return Squared(LineCylinderIntersection(lineStart, lineEnd, wFirstPt, wLastPt, radius, hitPoint));
}

float CapsuleCapsuleClosestIntersection(Vec3 lineStart, Vec3 lineEnd, float lineRadius, Vec3 wFirstPt,
                                        Vec3 wLastPt, float wRadius, Vec3& hitPoint) {
    // A sphere touches the capsule when its centre touches a capsule that is thicker by the sphere's radius.
    Vec3 contact;  // the centre of the sphere at that moment
    const float nearest =
        LineCapsuleIntersection(lineStart, lineEnd, wFirstPt, wLastPt, lineRadius + wRadius, contact);
    hitPoint = Vec3();
    if (nearest == kMiss) return kMiss;

    const Vec3 axis = (wLastPt - wFirstPt).Normalized();
    const float along = std::clamp(Dot(contact - wFirstPt, axis), 0.0f, Distance(wFirstPt, wLastPt));
    const Vec3 onAxis = wFirstPt + axis * along;
    const Vec3 outward = contact - onAxis;
    constexpr float kTooShortForDirection = 1e-4f;  // square metres
    const bool hasDirection = outward.SquaredLength() > kTooShortForDirection;
    hitPoint = onAxis + (hasDirection ? outward.Normalized() : Vec3::Up()) * wRadius;
    return Squared(nearest);
}

bool CheckCapsuleCapsuleHitPoint(Vec3 A1, Vec3 B1, float radius1, Vec3 A2, Vec3 B2, float radius2,
                                 Vec3& hitPoint) {
    Vec3 first, second;
    const float distance = SegmentSegmentMinDistanceSquared(A1, B1, A2, B2, first, second);
    hitPoint = (first + second) * 0.5f;
    return distance <= (radius1 + radius2) * (radius1 + radius2);
}

bool CheckLineCapsuleHitPoint(Vec3 P1, Vec3 P2, Vec3 A, Vec3 B, float radius, Vec3& hitPoint) {
    Vec3 onAxis;
    return SegmentSegmentMinDistanceSquared(P1, P2, A, B, hitPoint, onAxis) <= radius * radius;
}

}  // namespace VAzaveziru::MathfEx
