#pragma once

#include "effects/vines/branch.h"
#include "engine/core/event.h"

namespace engine {
class Spline;
}

namespace Orvale {

// A bundle of vines that winds along a path of the level, from a start to an end, and tells when it arrives.
// A boss reaches for the player with it, and what rides on it follows `SimulateMovingPoint`.
class MyBranch2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;

    // Builds it, once: further calls change nothing. The start and the end must differ.
    void Init(int index, int number, float speedMove, const engine::Ref<engine::Spline>& goLine, Vec3 start,
              Vec3 end);
    void BeginMove(float speed);
    void CancelMove();  // it retreats from where it stands
    void Hide();        // it retreats from full length

    bool IsMoving() const { return moving; }
    Vec3 SimulateMovingPoint() const { return tip; }
    const std::vector<engine::Ref<Branch>>& Branches() const { return branches; }

    engine::Event<int> FinishedMove;  // with the index

private:
    void OnFrame() override;
    void MoveTip(float way);
    std::vector<Vec3> Guide(int count, const engine::Spline& spline, Vec3 start, Vec3 end) const;
    std::vector<IvyNode> MakeNodes(const std::vector<Vec3>& guide, int count, int nodesOfPath,
                                   const engine::Rotation& along) const;

    // Of the template.
    int Number = 1;
    float branchRadius = 0.1f;
    engine::Ref<engine::Material> branchMaterial;
    float resolution = 0.05f;                         // of the way, from one node to the next
    float radius = 2, vivesTwist = 5, starAngle = 0;  // of the spiral around the path
    engine::Curve animationCurve, curveTwist;         // its radius and twist along the way
    engine::Curve remapSpeedCurve;

    int Index = 0;
    bool init = false, moving = false;
    std::vector<Vec3> pos;  // nodes of the first branch: the tip's way
    std::vector<engine::Ref<Branch>> branches;
    Vec3 tip;
};

}  // namespace Orvale
