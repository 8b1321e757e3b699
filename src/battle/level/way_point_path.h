#pragma once

#include <array>

#include <vector>
#include "engine/animation/spline.h"
#include "engine/scene/component.h"

namespace Orvale {

// The way of a jump from a way point: start, two middle nodes and end.
class WayPointPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyType, int, Jump = 0, WallJump = 1, AttackNow = 2)

    // Over the two points on top of a wall, where there is one.
    void AutoGenerateNode(engine::Vec3 start, engine::Vec3 end, engine::Vec3 wall1, engine::Vec3 wall2);
    void RebuildTotalTime();
    engine::Ref<engine::Spline> InitSpline();  // through its nodes as they are now; absent for AttackNow
    float GetLength();

    engine::Vec3 GetStartPosition() const { return nodes[0]; }
    engine::Vec3 GetMid1Position() const { return nodes[1]; }
    engine::Vec3 GetMid2Position() const { return nodes[2]; }
    engine::Vec3 GetEndPosition() const { return nodes[3]; }

    // Of a leap, which bends towards the middle nodes. Places are told from 0 to 1, in proportion to its
    // length.
    float GetLength() const;
    engine::Vec3 GetPosition(float place) const;

    MyType myType = MyType::Jump;
    float Force = 0, Height = 0, TotalTime = 0;

private:
    void OnCreate() override;
    void TakeTypeFromWayPoint();
    std::vector<engine::Vec3> Points() const;
    void ShapeShortJump();
    void ShapeHighJump();

    std::array<engine::Vec3, 4> nodes;  // in the world
};

}  // namespace Orvale
