#include "engine/animation/spline.h"

#include <algorithm>

namespace engine {

DESCRIBE(Spline, nodes, kind, tension, closed)

namespace {

constexpr int kSamplesPerPart = 16;

}  // namespace

void Spline::OnCreate() {
    if (nodes.empty())
        for (SceneObject* child : Object().Children()) nodes.push_back(child);
}

void Spline::Measure() const {
    std::vector<Vec3> now;
    for (const Ref<SceneObject>& node : nodes) now.push_back(node->Position());
    if (now.empty()) throw Error(Object().Path() + ": the spline has no nodes");
    if (now == points && measuredAs == std::tuple(kind, tension, closed)) return;
    measuredAs = {kind, tension, closed};

    points = std::move(now);
    samples = {{points[0], 0}};
    const int count = PartCount() * kSamplesPerPart;
    for (int i = 1; i <= count; ++i) {
        const Vec3 point = Point(static_cast<float>(i) / kSamplesPerPart);
        samples.push_back({point, samples.back().distance + Distance(samples.back().position, point)});
    }
}

int Spline::PartCount() const { return static_cast<int>(points.size()) - (closed ? 0 : 1); }

// The index may lie outside of the nodes. A closed path then starts again, and an open one ends.
std::size_t Spline::NodeIndex(int index) const {
    const int count = static_cast<int>(points.size());
    return static_cast<std::size_t>(closed ? (index + count) % count : std::clamp(index, 0, count - 1));
}

Vec3 Spline::Point(float parameter) const {
    const auto node = [&](int i) { return points[NodeIndex(i)]; };
    const int part = std::clamp(ToInt(parameter), 0, std::max(PartCount() - 1, 0));
    if (kind == Kind::Bezier) {
        // Three parts form one curve. The last curve has fewer parts if their number can't be divided by 3.
        const int first = part / 3 * 3, degree = std::clamp(PartCount() - first, 1, 3);
        const float t = (parameter - static_cast<float>(first)) / static_cast<float>(degree);
        // De Casteljau's algorithm: mixes neighbouring corners until only one is left.
        Vec3 corners[] = {node(first), node(first + 1), node(first + 2), node(first + 3)};
        for (int count = degree; count > 0; --count)
            for (int i = 0; i < count; ++i) corners[i] = LerpUnclamped(corners[i], corners[i + 1], t);
        return corners[0];
    }
    // A cubic Hermite curve between two nodes. `leaving` and `arriving` are its directions there.
    const Vec3 from = node(part), to = node(part + 1);
    const Vec3 leaving = (to - node(part - 1)) * tension, arriving = (node(part + 2) - from) * tension;
    const float t = parameter - static_cast<float>(part), t2 = t * t, t3 = t2 * t;
    return from * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) +
           arriving * (t3 - t2);
}

float Spline::ParameterAt(float place) const {
    Measure();
    const float distance = Clamp01(place) * samples.back().distance;
    const auto next = std::ranges::upper_bound(samples, distance, {}, &Sample::distance);
    // There is no next sample at the end of the path, or if all nodes are at the same place.
    if (next == samples.begin() || next == samples.end())
        return static_cast<float>(PartCount()) * Clamp01(place);
    const Sample& before = *(next - 1);
    const float part = (distance - before.distance) / (next->distance - before.distance);
    return (static_cast<float>(next - samples.begin() - 1) + part) / kSamplesPerPart;
}

Vec3 Spline::PositionAt(float place) const { return Point(ParameterAt(place)); }

Rotation Spline::OrientationAt(float place) const {
    constexpr float kStep = 0.01f;  // how far to look along the path, in parameters
    const float parameter = ParameterAt(place), last = static_cast<float>(PartCount());
    const Vec3 ahead = Point(std::min(parameter + kStep, last)) - Point(std::max(parameter - kStep, 0.0f));
    const auto node = ToInt(parameter);
    const Vec3 up = nodes[NodeIndex(node)]->Up(), nextUp = nodes[NodeIndex(node + 1)]->Up();
    return Rotation::Look(ahead, Lerp(up, nextUp, parameter - static_cast<float>(node)));
}

float Spline::Length() const {
    Measure();
    return samples.back().distance;
}

float Spline::PlaceOfNode(int index) const {
    const float length = Length();
    return length > 0 ? samples.at(static_cast<std::size_t>(index) * kSamplesPerPart).distance / length : 0;
}

float Spline::NearestPlace(Vec3 point, int refinements) const {
    const float length = Length();
    if (length <= 0) return 0;
    const auto squaredDistance = [&](const Sample& sample) {
        return (sample.position - point).SquaredLength();
    };
    const auto isNearer = [&](float place, float otherPlace) {
        return Distance(PositionAt(place), point) < Distance(PositionAt(otherPlace), point);
    };
    float best = std::ranges::min(samples, {}, squaredDistance).distance / length;
    float step = 1.0f / static_cast<float>(samples.size());
    for (int i = 0; i < refinements; ++i) {
        best = std::min({best, Clamp01(best - step), Clamp01(best + step)}, isNearer);
        step /= 2;
    }
    return best;
}

}  // namespace engine
