#include "engine/math/smooth_path.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int kStepsBetweenPoints = 10;

// A Catmull-Rom curve from b at t = 0 to c at t = 1. The points before and after, a and d, only bend it.
Vec3 CurvePoint(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
            (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}

}  // namespace

SmoothPath::SmoothPath(const std::vector<Vec3>& points) : places{points.front()}, distances{0} {
    const std::size_t last = points.size() - 1;
    for (std::size_t i = 0; i < last; ++i) {
        const Vec3 from = points[i], to = points[i + 1];
        // Beyond the first and the last point, the path is continued in a straight line.
        const Vec3 before = i > 0 ? points[i - 1] : from * 2 - to;
        const Vec3 after = i + 1 < last ? points[i + 2] : to * 2 - from;
        for (int step = 1; step <= kStepsBetweenPoints; ++step) {
            const float t = static_cast<float>(step) / kStepsBetweenPoints;
            places.push_back(CurvePoint(before, from, to, after, t));
            distances.push_back(distances.back() + Distance(places[places.size() - 2], places.back()));
        }
    }
}

Vec3 SmoothPath::At(float t) const {
    const float distance = t * distances.back();
    const auto nextDistance = std::ranges::lower_bound(distances, distance);
    const auto next = static_cast<std::size_t>(nextDistance - distances.begin());
    if (next == 0) return places.front();
    if (next == places.size()) return places.back();
    const float from = distances[next - 1], to = distances[next];
    return Lerp(places[next - 1], places[next], (distance - from) / (to - from));
}

}  // namespace engine
