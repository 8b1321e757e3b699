#include "engine/math/rotation.h"

namespace engine {

namespace {
// A quaternion and its negative are the same rotation. If this product is below 0, the shorter way from `a`
// to `b` leads to the negative of `b`.
float Dot(const Rotation& a, const Rotation& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
Rotation Mix(const Rotation& a, const Rotation& b, float partOfA, float partOfB) {
    return {a.x * partOfA + b.x * partOfB, a.y * partOfA + b.y * partOfB, a.z * partOfA + b.z * partOfB,
            a.w * partOfA + b.w * partOfB};
}
}  // namespace

Rotation Rotation::Euler(float x, float y, float z) {
    return AngleAxis(y, Vec3::Up()) * AngleAxis(x, Vec3::Right()) * AngleAxis(z, Vec3::Forward());
}

Rotation Rotation::AngleAxis(float degrees, Vec3 axis) {
    const Vec3 unit = axis.Normalized();
    if (unit.SquaredLength() == 0) return {};
    const float half = degrees / kDegreesPerRadian / 2;
    const Vec3 v = unit * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Rotation Rotation::FromTo(Vec3 from, Vec3 to) {
    const Vec3 a = from.Normalized(), b = to.Normalized();
    const float cosine = engine::Dot(a, b);
    const bool areOpposite = cosine < -0.99999f;
    if (areOpposite) {  // any axis across `a` will do
        const Vec3 side = std::abs(a.x) < 0.9f ? Vec3::Right() : Vec3::Up();
        return AngleAxis(180, Cross(a, side));
    }
    const Vec3 axis = Cross(a, b);
    // With length 1, this quaternion turns by exactly the angle between `a` and `b`.
    return Rotation{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Rotation Rotation::Look(Vec3 forward, Vec3 up) {
    const Vec3 z = forward.Normalized();
    if (z.SquaredLength() == 0) return {};
    const Vec3 x = Cross(up, z).Normalized();
    const bool isAlongUp = x.SquaredLength() == 0;
    if (isAlongUp) return FromTo(Vec3::Forward(), z);
    const Vec3 y = Cross(z, x);
    // The three axes are the columns of the rotation's matrix, and s is four times one of the quaternion's
    // components. The cases choose a large component, because the others are divided by s.
    const float trace = x.x + y.y + z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return Rotation{(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4}.Normalized();
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return Rotation{s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s}.Normalized();
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return Rotation{(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s}.Normalized();
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return Rotation{(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s}.Normalized();
}

Rotation Rotation::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 1e-12f ? Rotation{x / length, y / length, z / length, w / length} : Rotation{};
}

Vec3 Rotation::EulerAngles() const {
    const Vec3 forward = Forward();
    const float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
    float yaw, roll;
    const bool isVertical = std::abs(forward.y) > 0.99999f;
    if (isVertical) {  // yaw and roll then turn about the same axis, so yaw gets the whole turn
        const Vec3 right = Right();
        yaw = std::atan2(-right.z, right.x);
        roll = 0;
    } else {
        yaw = std::atan2(forward.x, forward.z);
        roll = std::atan2(Right().y, Up().y);
    }
    const auto degrees = [](float radians) {
        const float angle = Repeat(radians * kDegreesPerRadian, 360);
        const bool isFullTurn = angle >= 360 || 360 - angle < 1e-4f;  // by a rounding error
        return isFullTurn ? 0.0f : angle;
    };
    return {degrees(pitch), degrees(yaw), degrees(roll)};
}

float Angle(const Rotation& a, const Rotation& b) {
    const float dot = std::min(std::abs(Dot(a, b)), 1.0f);
    return dot > 0.999999f ? 0 : std::acos(dot) * 2 * kDegreesPerRadian;
}

Rotation Lerp(const Rotation& a, const Rotation& b, float t) {
    t = Clamp01(t);
    return Mix(a, b, 1 - t, Dot(a, b) < 0 ? -t : t).Normalized();
}

Rotation Slerp(const Rotation& a, const Rotation& b, float t) {
    const float dot = Dot(a, b);
    const float cosine = std::abs(dot);
    const bool areClose = cosine > 0.9995f;
    if (areClose) return Lerp(a, b, t);  // the sine, by which Slerp divides, is nearly 0
    t = Clamp01(t);
    const float angle = std::acos(cosine);
    const float sine = std::sin(angle);
    return Mix(a, b, std::sin((1 - t) * angle) / sine, std::copysign(std::sin(t * angle) / sine, dot));
}

Rotation RotateTowards(const Rotation& from, const Rotation& to, float degrees) {
    const float angle = Angle(from, to);
    return angle == 0 ? to : Slerp(from, to, std::min(1.0f, degrees / angle));
}

Rotation SmoothDamp(const Rotation& from, const Rotation& to, Vec4& velocity, float smoothTime,
                    float deltaTime) {
    if (deltaTime <= 0) return from;
    const float sign = Dot(from, to) < 0 ? -1.0f : 1.0f;
    const auto damp = [&](float a, float b, float& speed) {
        return SmoothDamp(a, b * sign, speed, smoothTime, kInfinity, deltaTime);
    };
    return Rotation{damp(from.x, to.x, velocity.x), damp(from.y, to.y, velocity.y),
                    damp(from.z, to.z, velocity.z), damp(from.w, to.w, velocity.w)}
        .Normalized();
}

}  // namespace engine
