#include "core/paths/zig_zag_path_helper.h"

#include <cmath>

#include "engine/core/error.h"

namespace Orvale {

using engine::Navigation, engine::NavigationFilter, engine::Rotation, engine::SceneObject, engine::Vec3;

DESCRIBE(ZigZagPathHelper, navMeshAgent, zigZagAngle, zigZagWidth, zigZagSegmentLength)

NavigationFilter ZigZagPathHelper::Filter() const { return {navMeshAgent->Type(), navMeshAgent->Areas()}; }

void ZigZagPathHelper::GenZigZagPath(const engine::Ref<SceneObject>& target) {
    if (!zigZagPath.empty()) return;
    this->target = target;
    GenZigZagPath(target->Position());
}

void ZigZagPathHelper::GenZigZagPath(Vec3 destination) {
    this->destination = destination;
    if (!zigZagPath.empty()) return;
    indexZigZagPath = 0;
    const engine::NavigationPath path = Navigation::Path(Position(), destination, Filter());
    if (path) GenerateZigZagPath(path.corners);
}

void ZigZagPathHelper::ForcedGenZigZagPath(const engine::Ref<SceneObject>& target) {
    ClearPath();
    GenZigZagPath(target);
}

Vec3 ZigZagPathHelper::GetCurZigZagPointByIndex() const {
    return indexZigZagPath < std::ssize(zigZagPath) ? zigZagPath[indexZigZagPath] : Position();
}

Vec3 ZigZagPathHelper::GetNextZigZagPoint() {
    if (indexZigZagPath + 1 < std::ssize(zigZagPath)) ++indexZigZagPath;
    return GetCurZigZagPointByIndex();
}

// 1. Leave out corners that are too close to the corner before. This can also be the last corner.
// 2. Add points between the corners, alternately on the one and on the other side of the straight line.
// 3. Leave out points at which the enemy would almost turn back.
void ZigZagPathHelper::GenerateZigZagPath(const Points& originalPath) {
    if (originalPath.empty()) throw engine::Error(Object().Path() + ": there is no path to weave along");
    Points corners = originalPath;
    if (corners.size() >= 3)
        for (std::size_t i = corners.size() - 1; i > 0; --i)
            if (Distance(corners[i], corners[i - 1]) < zigZagSegmentLength)
                corners.erase(corners.begin() + i);

    const NavigationFilter filter = Filter();
    zigZagPath = {corners[0]};
    for (std::size_t corner = 1; corner < corners.size(); ++corner) {
        const Vec3 from = corners[corner - 1], to = corners[corner], direction = (to - from).Normalized();
        const float length = Distance(from, to);
        const int count = std::max(engine::ToInt(std::floor(length / zigZagSegmentLength)), 1);
        for (int i = 1; i <= count; ++i) {
            const float angle = i % 2 ? zigZagAngle : -zigZagAngle;
            const float along = length / static_cast<float>(count + 1) * static_cast<float>(i);
            Vec3 point =
                from + direction * along + Rotation::AngleAxis(angle, Vec3::Up()) * direction * zigZagWidth;
            point = Navigation::Nearest(point, zigZagSegmentLength, filter).value_or(point);
            const bool canGoOn = Navigation::Path(point, destination, filter).IsComplete();
            if (canGoOn) zigZagPath.push_back(point);
        }
        zigZagPath.push_back(to);
    }

    for (int i = static_cast<int>(zigZagPath.size()) - 3; i >= 0; --i) {
        const Vec3 in = zigZagPath[i + 1] - zigZagPath[i], out = zigZagPath[i + 2] - zigZagPath[i + 1];
        if (Angle(in, out) > 180 - zigZagAngle) zigZagPath.erase(zigZagPath.begin() + i + 1);
    }
}

ZigZagPathHelper::Points ZigZagPathHelper::SmoothCornersArc(const Points& path, float offset,
                                                            float tangentLength, float sampleRadius) {
    constexpr float kTurnsBack = 135;  // degrees
    if (path.size() <= 2) return path;
    Points smooth{path.front()};
    for (std::size_t i = 1; i + 1 < path.size(); ++i) {
        const Vec3 corner = path[i];
        const Vec3 in = (corner - path[i - 1]).Normalized(), out = (path[i + 1] - corner).Normalized();
        if (Angle(in, out) >= kTurnsBack) continue;
        const Vec3 middle = (in + out).Normalized();  // the direction halfway between `in` and `out`
        Vec3 side = Cross(middle == Vec3() ? in : middle, Vec3::Up()).Normalized();
        const bool turnsOtherWay = Cross(in, out).y < 0;
        if (turnsOtherWay) side = -side;
        const auto before = Navigation::Nearest(corner - in * tangentLength + side * offset, sampleRadius);
        const auto after = Navigation::Nearest(corner + out * tangentLength + side * offset, sampleRadius);
        if (before && after) smooth.insert(smooth.end(), {*before, *after});
    }
    smooth.push_back(path.back());
    return smooth;
}

}  // namespace Orvale
