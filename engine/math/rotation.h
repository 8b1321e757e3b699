#pragma once

#include "engine/math/vector.h"

namespace engine {

// A rotation, stored as a unit quaternion. Euler angles are degrees. They turn about z first, then about x,
// then about y. A positive x tilts the view down (pitch), and a positive y turns it to the right (yaw).
struct Rotation {
    float x = 0, y = 0, z = 0, w = 1;

    static Rotation Euler(float x, float y, float z);
    static Rotation Euler(Vec3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }
    static Rotation AngleAxis(float degrees, Vec3 axis);
    static Rotation FromTo(Vec3 from, Vec3 to);  // the shortest turn that leads one direction to the other
    // Turns an object so that it faces `forward`, with its upper side towards `up` as far as possible. No
    // rotation if `forward` has no length.
    static Rotation Look(Vec3 forward, Vec3 up = Vec3::Up());

    // The rotation `o`, followed by this one.
    constexpr Rotation operator*(const Rotation& o) const {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vec3 operator*(Vec3 v) const {
        const Vec3 u{x, y, z};
        const Vec3 t = Cross(u, v) * 2;
        return v + t * w + Cross(u, t);
    }
    // Equal within a sixth of a degree. A quaternion and its negative are the same rotation.
    constexpr bool operator==(const Rotation& o) const {
        return std::abs(x * o.x + y * o.y + z * o.z + w * o.w) > 0.999999f;
    }

    constexpr Rotation Inverse() const { return {-x, -y, -z, w}; }
    Rotation Normalized() const;
    Vec3 EulerAngles() const;  // each from 0 to below 360
    constexpr Vec3 Right() const { return *this * Vec3::Right(); }
    constexpr Vec3 Up() const { return *this * Vec3::Up(); }
    constexpr Vec3 Forward() const { return *this * Vec3::Forward(); }
};

float Angle(const Rotation& a, const Rotation& b);  // degrees
// Lerp and Slerp turn from `a` at t = 0 to `b` at t = 1, the shorter way round. Slerp turns evenly. Lerp
// needs less computing time, and turns a little faster in the middle.
Rotation Lerp(const Rotation& a, const Rotation& b, float t);
Rotation Slerp(const Rotation& a, const Rotation& b, float t);
// `from`, turned by at most so many degrees in the direction of `to`.
Rotation RotateTowards(const Rotation& from, const Rotation& to, float degrees);
// Works like SmoothDamp for a single number (numbers.h), but without a limit for the speed. `velocity`
// is the speed of each of the quaternion's four numbers.
Rotation SmoothDamp(const Rotation& from, const Rotation& to, Vec4& velocity, float smoothTime,
                    float deltaTime);

}  // namespace engine
