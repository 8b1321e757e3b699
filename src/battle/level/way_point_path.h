#pragma once

#include "engine/animation/spline.h"
#include "engine/scene/component.h"

namespace Orvale {

// The way of a jump from a way point: a spline whose four nodes are its children. In a scene they are written
// down; a mission's own points have them worked out.
class WayPointPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyType, int, Jump = 0, WallJump = 1, AttackNow = 2)  // the last has no way

    void InitSpline();
    // Over the two points on top of a wall, where there is one.
    void AutoGenerateNode(engine::Vec3 start, engine::Vec3 end, engine::Vec3 wall1, engine::Vec3 wall2);
    void RebuildTotalTime();

    // Without a way, all of these are its own place.
    engine::Vec3 GetStartPosition() const { return Node(0); }
    engine::Vec3 GetMid1Position() const { return Node(1); }
    engine::Vec3 GetMid2Position() const { return Node(2); }
    engine::Vec3 GetEndPosition() const { return Node(3); }
    engine::Vec3 GetPosition(float place) const;  // from 0 to 1, in proportion to its length
    float GetLength() const;

    // For those who build a place, after they have changed its values. With `Run`, `Calculate` throws the
    // nodes anew by `Force` unless they are `Manual`; with `Snap` the way ends on the navigation mesh.
    void Rebuild();
    void Calculate();

    MyType myType = MyType::Jump;
    float Force = 0, Height = 0, TotalTime = 0;
    bool Manual = false, Snap = false, Run = false;

private:
    void OnCreate() override;
    void TakeTypeFromWayPoint();
    void TakeKindFromType();
    engine::Vec3 Node(std::size_t number) const;
    void SetNode(std::size_t number, engine::Vec3 position);
    void ShapeShortJump();
    void ShapeHighJump();
    void ShapeLob();

    engine::Ref<engine::Spline> SplineRef;
};

}  // namespace Orvale
