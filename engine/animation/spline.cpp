#include "engine/animation/spline.h"

#include <algorithm>

namespace engine {

DESCRIBE(Spline, nodes)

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
    if (now == points) return;

    points = std::move(now);
    samples = {{points[0], 0}};
    const int count = static_cast<int>(points.size() - 1) * kSamplesPerPart;
    for (int i = 1; i <= count; ++i) {
        const Vec3 point = Point(static_cast<float>(i) / kSamplesPerPart);
        samples.push_back({point, samples.back().distance + Distance(samples.back().position, point)});
    }
}

// The parameter counts nodes: 1.5 lies between the second and the third one.
Vec3 Spline::Point(float parameter) const {
    const int last = static_cast<int>(points.size()) - 1;
    const int part = std::clamp(static_cast<int>(parameter), 0, std::max(last - 1, 0));
    const auto node = [&](int i) { return points[static_cast<std::size_t>(std::clamp(i, 0, last))]; };
    const Vec3 from = node(part), to = node(part + 1);
    const Vec3 leaving = (to - node(part - 1)) * 0.5f, arriving = (node(part + 2) - from) * 0.5f;
    const float t = parameter - static_cast<float>(part), t2 = t * t, t3 = t2 * t;
    return from * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) +
           arriving * (t3 - t2);
}

float Spline::ParameterAt(float place) const {
    Measure();
    const float distance = Clamp01(place) * samples.back().distance;
    const auto next = std::ranges::upper_bound(samples, distance, {}, &Sample::distance);
    if (next == samples.begin() || next == samples.end()) return static_cast<float>(points.size() - 1) * Clamp01(place);
    const Sample& before = *(next - 1);
    const float part = (distance - before.distance) / (next->distance - before.distance);
    return (static_cast<float>(next - samples.begin() - 1) + part) / kSamplesPerPart;
}

Vec3 Spline::PositionAt(float place) const { return Point(ParameterAt(place)); }

Rotation Spline::OrientationAt(float place) const {
    constexpr float kStep = 0.01f;
    const float parameter = ParameterAt(place), last = static_cast<float>(points.size() - 1);
    const Vec3 ahead = Point(std::min(parameter + kStep, last)) - Point(std::max(parameter - kStep, 0.0f));
    const auto node = static_cast<std::size_t>(parameter);
    const Vec3 up = nodes[node]->Up(), nextUp = nodes[std::min(node + 1, nodes.size() - 1)]->Up();
    return Rotation::Look(ahead, Lerp(up, nextUp, parameter - static_cast<float>(node)));
}

float Spline::Length() const {
    Measure();
    return samples.back().distance;
}

}  // namespace engine
