#pragma once

#include "effects/vines/branch.h"
#include "engine/core/event.h"

namespace engine {
class Spline;
}

namespace Orvale {

// A bundle of vines with which the Vine Ripper reaches for the player. It grows along a path of the map and
// raises FinishedMove when it arrives. SimulateMovingPoint is the place of its tip while it grows.
class MyBranch2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;

    // Builds the vines. Only the first call has an effect. `start` and `end` must be different places.
    // `goLine` is the path between them, `speedMove` how fast the vines grow until BeginMove sets another
    // speed, and `index` goes to FinishedMove. `number` is ignored.
    void Init(int index, int number, float speedMove, const engine::Ref<engine::Spline>& goLine, Vec3 start,
              Vec3 end);
    void BeginMove(float speed);
    void CancelMove();  // the vines draw back from the length that they have reached
    void Hide();        // the vines draw back from their full length

    bool IsMoving() const { return moving; }
    Vec3 SimulateMovingPoint() const { return tip; }
    const std::vector<engine::Ref<Branch>>& Branches() const { return branches; }

    engine::Event<int> FinishedMove;  // gets the index that Init was called with

private:
    void OnFrame() override;
    void MoveTip(float progress);  // from 0 to 1
    std::vector<Vec3> Guide(int count, const engine::Spline& spline, Vec3 start, Vec3 end) const;
    std::vector<IvyNode> MakeNodes(const std::vector<Vec3>& guide, int count, int nodesOfPath,
                                   const engine::Rotation& along) const;

    // These values come from the template.
    int Number = 1;             // how many vines the bundle has
    float branchRadius = 0.1f;  // metres
    engine::Ref<engine::Material> branchMaterial;
    float resolution = 0.05f;  // the part of the path between two nodes of a vine
    // The vines wind around the path in a spiral: its radius in metres, its number of turns, and the angle in
    // radians at which it starts. The two curves change the radius and the turns along the path.
    float radius = 2, vivesTwist = 5, starAngle = 0;
    engine::Curve animationCurve, curveTwist;
    engine::Curve remapSpeedCurve;  // how fast the vines grow along the path

    int Index = 0;
    bool init = false, moving = false;
    std::vector<Vec3> pos;  // the nodes of the first vine, which the tip follows
    std::vector<engine::Ref<Branch>> branches;
    Vec3 tip;
};

}  // namespace Orvale
