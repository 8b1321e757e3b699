#include "engine/math/smooth_path.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int kStepsBetweenPoints = 10;

// From b to c; a and d only bend it.
Vec3 Bent(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
            (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}

}  // namespace

SmoothPath::SmoothPath(const std::vector<Vec3>& points) : places{points.front()}, distances{0} {
    const std::size_t last = points.size() - 1;
    for (std::size_t i = 0; i < last; ++i) {
        const Vec3 from = points[i], to = points[i + 1];
        const Vec3 before = i > 0 ? points[i - 1] : from * 2 - to,
                   after = i + 1 < last ? points[i + 2] : to * 2 - from;
        for (int step = 1; step <= kStepsBetweenPoints; ++step) {
            places.push_back(Bent(before, from, to, after, static_cast<float>(step) / kStepsBetweenPoints));
            distances.push_back(distances.back() + Distance(places[places.size() - 2], places.back()));
        }
    }
}

Vec3 SmoothPath::At(float t) const {
    const float gone = t * distances.back();
    const auto next = static_cast<std::size_t>(std::ranges::lower_bound(distances, gone) - distances.begin());
    if (next == 0) return places.front();
    if (next == places.size()) return places.back();
    const float from = distances[next - 1], to = distances[next];
    return Lerp(places[next - 1], places[next], (gone - from) / (to - from));
}

}  // namespace engine
