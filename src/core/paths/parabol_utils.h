#pragma once

#include "engine/math/rotation.h"

namespace Orvale {

// Points on an arc from `start` to `end`. `height` is the distance between the middle of the arc and the
// straight line; with a negative height the arc bends the other way. `t` is the place on the arc, from 0
// to 1.
class ParabolUtils {
public:
    static engine::Vec3 Parabola(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        return Lerp(start, end, t) + engine::Vec3(0, Rise(height, t), 0);
    }
    static engine::Vec2 Parabola(engine::Vec2 start, engine::Vec2 end, float height, float t) {
        return Lerp(start, end, t) + engine::Vec2{0, Rise(height, t)};
    }
    // The next two arcs bend sideways. Despite their names, the side does not depend on the direction of the
    // way: it is always the same diagonal between the world's x and z axes, or the opposite direction.
    static engine::Vec3 ParabolLeft(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        const float aside = Rise(height, t);
        return Lerp(start, end, t) + engine::Vec3(aside, 0, aside);
    }
    static engine::Vec3 ParabolRight(engine::Vec3 start, engine::Vec3 end, float height, float t) {
        return ParabolLeft(start, end, -height, t);
    }
    // The arc can bend to any side: upwards for a `roll` of 0, to one side for 90 degrees, downwards for 180.
    static engine::Vec3 Bow(engine::Vec3 start, engine::Vec3 end, float height, float roll, float t) {
        const engine::Rotation turn =
            engine::Rotation::Look(end - start) * engine::Rotation::Euler(0, 0, roll);
        return Lerp(start, end, t) + turn * engine::Vec3::Up() * Rise(height, t);
    }

private:
    // The distance from the straight line: 0 at both ends, `height` in the middle.
    static float Rise(float height, float t) {
        const float slope = 4 * height * t;
        return slope - slope * t;
    }
};

}  // namespace Orvale
