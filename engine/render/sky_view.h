#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A box that keeps light away.
struct Blocker {
    Vec3 centre, axes[3], half;
    float radius;
    int thing;  // that it belongs to

    // How far a ray goes until it meets the box; without end when it misses.
    float WayTo(Vec3 from, Vec3 along) const;
};

// Looks how much of the sky and the moon can be seen past blockers, from places within a small ball.
class SkyView {
public:
    SkyView(const std::vector<Blocker>& blockers, Vec3 centre, float radius, Vec3 moonDirection);

    float OpenSky(Vec3 place, Vec3 normal);  // from 0 to 1
    float Moonlight(Vec3 place, Vec3 normal);

private:
    Vec3 moon;
    std::vector<const Blocker*> near, towardsMoon;  // those that can matter
    std::vector<const Blocker*> nearest;            // to the last place, or to its way to the moon
};

}  // namespace engine
