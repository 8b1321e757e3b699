#include "engine/math/vector.h"

namespace engine {

namespace {
// `squares` is the product of both vectors' squared lengths.
float AngleFrom(float dot, float squares) {
    const float lengths = std::sqrt(squares);
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(dot / lengths, -1.0f, 1.0f)) * kDegreesPerRadian;
}
}  // namespace

float Angle(Vec2 a, Vec2 b) { return AngleFrom(Dot(a, b), a.SquaredLength() * b.SquaredLength()); }
float Angle(Vec3 a, Vec3 b) { return AngleFrom(Dot(a, b), a.SquaredLength() * b.SquaredLength()); }
float SignedAngle(Vec3 a, Vec3 b, Vec3 axis) { return std::copysign(Angle(a, b), Dot(axis, Cross(a, b))); }

Vec3 Project(Vec3 v, Vec3 onto) {
    const float square = onto.SquaredLength();
    return square < std::numeric_limits<float>::min() ? Vec3{} : onto * (Dot(v, onto) / square);
}
Vec3 Reflect(Vec3 direction, Vec3 normal) { return direction - normal * (2 * Dot(direction, normal)); }

Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    const Vec3 way = to - from;
    const float length = way.Length();
    return length <= step || length == 0 ? to : from + way * (step / length);
}

Vec3 ClampLength(Vec3 v, float length) {
    return v.SquaredLength() > length * length ? v.Normalized() * length : v;
}

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    t = Clamp01(t);
    const float lengthA = a.Length(), lengthB = b.Length();
    const float angle = Angle(a, b) / kDegreesPerRadian;
    const bool isOnOneLine = angle < 1e-4f || angle > kPi - 1e-4f;
    if (isOnOneLine) return Lerp(a, b, t);
    const Vec3 direction =
        (a / lengthA * std::sin((1 - t) * angle) + b / lengthB * std::sin(t * angle)) / std::sin(angle);
    return direction * LerpUnclamped(lengthA, lengthB, t);
}

// The same calculation as for a single number, in numbers.cpp.
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float maxSpeed, float deltaTime) {
    if (deltaTime <= 0) return from;
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2 / smoothTime;
    const float x = omega * deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const Vec3 change = ClampLength(from - to, maxSpeed * smoothTime);
    const Vec3 target = from - change;
    const Vec3 temp = (velocity + change * omega) * deltaTime;
    velocity = (velocity - temp * omega) * decay;
    const Vec3 result = target + (change + temp) * decay;
    const bool isBeforeGoal = Dot(to - from, result - to) <= 0;
    if (isBeforeGoal) return result;
    velocity = {};
    return to;
}

}  // namespace engine
