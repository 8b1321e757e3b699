#include "zombies/bosses/my_branch2.h"

#include "engine/animation/spline.h"
#include "engine/core/random.h"
#include "engine/render/material.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MyBranch2, Number, branchRadius, branchMaterial, resolution, radius, vivesTwist, starAngle,
         animationCurve, curveTwist, remapSpeedCurve)

namespace {

// One smooth curve from the first point to the last, drawn towards all between.
Vec3 CurvePoint(std::vector<Vec3> points, float place) {
    for (std::size_t left = points.size(); left > 1; --left)
        for (std::size_t i = 0; i + 1 < left; ++i) points[i] = Lerp(points[i], points[i + 1], place);
    return points.front();
}

void WalkTo(std::vector<Vec3>& points, Vec3 goal, float step) {
    while (Distance(points.back(), goal) > step)
        points.push_back(points.back() + (goal - points.back()).Normalized() * step);
}

}  // namespace

void MyBranch2::Init(int index, int, float speedMove, const Ref<Spline>& goLine, Vec3 start, Vec3 end) {
    if (std::exchange(init, true)) return;
    Index = index;
    const int count = ToInt(1 / resolution);
    const std::vector<Vec3> guide = Guide(count, *goLine, start, end);
    for (int k = 0; k < Number; ++k) {
        std::vector<IvyNode> nodes =
            MakeNodes(guide, count, static_cast<int>(goLine->nodes.size()), Rotation::Look(end - start));
        if (k == 0)
            for (const IvyNode& node : nodes) pos.push_back(node.place);
        const Ref<SceneObject> object = SceneObject::Create("Branch ");
        branches.push_back(object->Add<Branch>());
        branches.back()->Init(std::move(nodes), branchRadius, branchMaterial, remapSpeedCurve, speedMove);
        object->SetParent(&Object());
    }
}

std::vector<Vec3> MyBranch2::Guide(int count, const Spline& spline, Vec3 start, Vec3 end) const {
    const float step = Distance(start, end) / static_cast<float>(count);
    std::vector<Vec3> points{start};
    WalkTo(points, spline.PositionAt(0), step);
    for (int i = 0; i < count - 2; ++i)
        points.push_back(spline.PositionAt(static_cast<float>(i) / static_cast<float>(count - 2)));
    points.push_back(spline.PositionAt(1));
    WalkTo(points, end, step);
    points.push_back(end);
    return points;
}

std::vector<IvyNode> MyBranch2::MakeNodes(const std::vector<Vec3>& guide, int count, int nodesOfPath,
                                          const Rotation& along) const {
    std::vector<IvyNode> nodes;
    for (int j = 0; j < count; ++j) {
        const float way = static_cast<float>(j) / static_cast<float>(count);
        const float angle = 2 * kPi * way * curveTwist.At(way) * vivesTwist + starAngle;
        const float wide = radius * animationCurve.At(way);
        const float loose =
            radius * animationCurve.At(static_cast<float>(j) / static_cast<float>(nodesOfPath));
        const Vec3 step = Random::Value() > 0.45f ? Random::InsideUnitSphere() * 0.15f : Vec3{};
        nodes.push_back({CurvePoint(guide, resolution * static_cast<float>(j)) + step +
                             along * Vec3{std::cos(angle), std::sin(angle), 0} * wide +
                             Random::InsideUnitSphere() * loose,
                         Vec3::Up()});
    }
    return nodes;
}

void MyBranch2::BeginMove(float speed) {
    moving = true;
    for (const auto& branch : branches) branch->BeginMove(speed);
    MoveTip(0);
}

void MyBranch2::MoveTip(float way) {
    if (!pos.empty()) tip = CurvePoint(pos, way);
}

void MyBranch2::CancelMove() {
    moving = false;
    for (const auto& branch : branches) branch->Retreat();
}

void MyBranch2::Hide() {
    for (const auto& branch : branches) branch->Hide();
}

void MyBranch2::OnFrame() {
    if (!moving) return;
    const bool hasBranch = !branches.empty() && branches.front();
    const float progress = hasBranch ? branches.front()->Progress() : 1;
    MoveTip(progress);
    if (progress < 1) return;
    moving = false;
    FinishedMove.Raise(Index);
    Hide();
}

}  // namespace Orvale
