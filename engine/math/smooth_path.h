#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A smooth curve through points, gone along at an even pace:
//
//     Tween::Run(bird, 2, [&bird, way = SmoothPath(points)](float t) { bird.SetPosition(way.At(t)); });
class SmoothPath {
public:
    explicit SmoothPath(const std::vector<Vec3>& points);
    Vec3 At(float t) const;  // from 0 to 1

private:
    std::vector<Vec3> places;      // close to each other
    std::vector<float> distances;  // of each from the first
};

}  // namespace engine
