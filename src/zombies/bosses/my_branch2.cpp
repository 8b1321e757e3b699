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

// A place on the Bezier curve of these points, from 0 at its start to 1 at its end.
Vec3 CurvePoint(std::vector<Vec3> points, float place) {
    for (std::size_t count = points.size(); count > 1; --count)
        for (std::size_t i = 0; i + 1 < count; ++i) points[i] = Lerp(points[i], points[i + 1], place);
    return points.front();
}

// Adds points in a straight line until the goal is less than a step away.
void WalkTo(std::vector<Vec3>& points, Vec3 goal, float step) {
    while (Distance(points.back(), goal) > step)
        points.push_back(points.back() + (goal - points.back()).Normalized() * step);
}

}  // namespace

// Nothing reads the second argument: `Number` says how many vines there are.
void MyBranch2::Init(int index, int, float speedMove, const Ref<Spline>& goLine, Vec3 start, Vec3 end) {
    if (std::exchange(init, true)) return;
    Index = index;
    const int count = ToInt(1 / resolution);  // nodes of each vine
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

// The points that all vines of the bundle wind around: straight from the start to the spline, along it, and
// straight to the end.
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

// The nodes of one vine. Each node is the sum of a place on the guide, a place on a spiral around it, and two
// random offsets, so that no two vines look alike. The small offset moves about every second node. The length
// of the large offset is read from `animationCurve` at j / nodesOfPath. So it follows the curve over as many
// nodes as the path has. All further nodes use the curve's last value, which is 0 in the template.
std::vector<IvyNode> MyBranch2::MakeNodes(const std::vector<Vec3>& guide, int count, int nodesOfPath,
                                          const Rotation& along) const {
    constexpr float kWithoutSmallOffset = 0.45f, kSmallOffset = 0.15f;  // share of the nodes, and metres
    std::vector<IvyNode> nodes;
    for (int j = 0; j < count; ++j) {
        const float progress = static_cast<float>(j) / static_cast<float>(count);
        const float angle = 2 * kPi * progress * curveTwist.At(progress) * vivesTwist + starAngle;
        const float spiralRadius = radius * animationCurve.At(progress);
        const float largeOffset =
            radius * animationCurve.At(static_cast<float>(j) / static_cast<float>(nodesOfPath));
        const Vec3 smallOffset =
            Random::Value() > kWithoutSmallOffset ? Random::InsideUnitSphere() * kSmallOffset : Vec3{};
        nodes.push_back({CurvePoint(guide, resolution * static_cast<float>(j)) + smallOffset +
                             along * Vec3{std::cos(angle), std::sin(angle), 0} * spiralRadius +
                             Random::InsideUnitSphere() * largeOffset,
                         Vec3::Up()});
    }
    return nodes;
}

void MyBranch2::BeginMove(float speed) {
    moving = true;
    for (const auto& branch : branches) branch->BeginMove(speed);
    MoveTip(0);
}

void MyBranch2::MoveTip(float progress) {
    if (!pos.empty()) tip = CurvePoint(pos, progress);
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
    const bool hasBranch = !branches.empty() && branches.front();  // without a vine, the move ends at once
    const float progress = hasBranch ? branches.front()->Progress() : 1;
    MoveTip(progress);
    if (progress < 1) return;
    moving = false;
    FinishedMove.Raise(Index);
    Hide();
}

}  // namespace Orvale
