#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A smooth curve through all given points. An object that follows it moves at an even speed:
//
//     Tween::Run(bird, 2, [&bird, path = SmoothPath(points)](float t) { bird.SetPosition(path.At(t)); });
class SmoothPath {
public:
    explicit SmoothPath(const std::vector<Vec3>& points);  // at least one point
    Vec3 At(float t) const;                                // the first point at 0, the last one at 1

private:
    std::vector<Vec3> places;      // points of the curve, close to each other
    std::vector<float> distances;  // for each place, the length of the curve from its start
};

}  // namespace engine
