#pragma once

#include "engine/animation/spline.h"
#include "engine/scene/component.h"

namespace Orvale {

// The path on which an enemy jumps from a way point. It is a spline with four nodes, which are the children
// of its object. For the way points of a map, the map's file contains these nodes. For the way points that
// LevelBuilder makes, AutoGenerateNode calculates them.
class WayPointPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // With AttackNow an enemy attacks from where he is, so there is no path.
    DESCRIBED_NESTED_ENUM(MyType, int, Jump = 0, WallJump = 1, AttackNow = 2)

    void InitSpline();  // makes the spline and its nodes if there is none
    // `wall1` and `wall2` are points on top of a wall that the path crosses. Both are 0 for a Jump without a
    // wall. A WallJump needs them.
    void AutoGenerateNode(engine::Vec3 start, engine::Vec3 end, engine::Vec3 wall1, engine::Vec3 wall2);
    void RebuildTotalTime();  // works `TotalTime` out from `Height`

    // Without a path, all these positions are that of the way point itself.
    engine::Vec3 GetStartPosition() const { return Node(0); }
    engine::Vec3 GetMid1Position() const { return Node(1); }
    engine::Vec3 GetMid2Position() const { return Node(2); }
    engine::Vec3 GetEndPosition() const { return Node(3); }
    engine::Vec3 GetPosition(float place) const;  // `place` is the part of the path's length, from 0 to 1
    float GetLength() const;

    // For people who build a map: these functions apply the values below after a change.
    void Rebuild();    // also makes a spline if there is none, or adapts its kind to `myType`
    void Calculate();  // only places the nodes

    MyType myType = MyType::Jump;
    float Force = 0;      // the speed of the jump in metres a second
    float Height = 0;     // metres from the start down to the end
    float TotalTime = 0;  // seconds of a fall from `Height`
    bool Manual = false;  // whether Calculate leaves the nodes where they are
    bool Snap = false;    // whether Calculate puts the end onto the navigation mesh
    bool Run = false;     // must be set before each call of Calculate, which otherwise does nothing

private:
    void OnCreate() override;
    void TakeTypeFromWayPoint();  // sets `myType`
    void TakeKindFromType();      // lets the spline curve as `myType` needs it
    engine::Vec3 Node(std::size_t number) const;
    void SetNode(std::size_t number, engine::Vec3 position);
    void ShapeShortJump();
    void ShapeHighJump();
    void ShapeLob();

    engine::Ref<engine::Spline> SplineRef;
};

}  // namespace Orvale
