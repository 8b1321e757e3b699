#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A box that casts a shadow. Still solids use it instead of their exact shape.
struct Blocker {
    Vec3 centre, axes[3], half;  // `half` is half of the size along each axis
    float radius;                // the radius of a ball around the box
    int thing;                   // the number of the still solid that it belongs to

    // The distance at which a ray enters the box, or infinity if it misses the box. `along` has length 1.
    float DistanceAlong(Vec3 from, Vec3 along) const;
};

// Calculates how much light of the sky and the moon reaches a surface between blockers. All places that are
// asked for must lie within the ball that the constructor gets, because only the blockers that can matter
// there are kept.
class SkyView {
public:
    SkyView(const std::vector<Blocker>& blockers, Vec3 centre, float radius, Vec3 moonDirection);

    // Both give 0 for a place in full shadow and 1 for an open one.
    float OpenSky(Vec3 place, Vec3 normal);
    float Moonlight(Vec3 place, Vec3 normal);

private:
    Vec3 moon;                                      // the direction towards it
    std::vector<const Blocker*> near, towardsMoon;  // the blockers that can matter for the ball
    // The blockers that can matter for the last place. This is a member only to save allocations.
    std::vector<const Blocker*> nearest;
};

}  // namespace engine
