#pragma once

#include "engine/math/rotation.h"

namespace Orvale {

// Points on an arc of a given height, which may be negative. `t` is the part of the way, from 0 to 1.
class ParabolUtils {
public:
    static engine::Vec3 Parabola(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        return Lerp(start, end, t) + engine::Vec3(0, Rise(height, t), 0);
    }
    static engine::Vec2 Parabola(engine::Vec2 start, engine::Vec2 end, float height, float t) {
        return Lerp(start, end, t) + engine::Vec2{0, Rise(height, t)};
    }
    // Aside in place of upward, always along the same diagonal of the ground.
    static engine::Vec3 ParabolLeft(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        const float aside = Rise(height, t);
        return Lerp(start, end, t) + engine::Vec3(aside, 0, aside);
    }
    static engine::Vec3 ParabolRight(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        return ParabolLeft(start, end, -height, t);
    }
    // To the side that lies `roll` degrees around the way, seen from above it.
    static engine::Vec3 Bow(engine::Vec3 start, engine::Vec3 end, float height, float roll, float t) {
        const engine::Rotation turn =
            engine::Rotation::Look(end - start) * engine::Rotation::Euler(0, 0, roll);
        return Lerp(start, end, t) + turn * engine::Vec3::Up() * Rise(height, t);
    }

private:
    static float Rise(float height, float t) {
        const float slope = 4 * height * t;
        return slope - slope * t;
    }
};

}  // namespace Orvale
