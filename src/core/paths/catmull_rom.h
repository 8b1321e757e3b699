#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace Orvale {

// A Catmull-Rom curve, which leads from p1 to p2. The points p0 and p3 lie outside the curve, and decide in
// which direction it begins and ends. `alpha` is the kind of the curve: 0 is uniform, 0.5 centripetal, 1
// chordal.
struct CatmullRomCurve {
    engine::Vec3 p0, p1, p2, p3;
    float alpha = 0.5f;

    engine::Vec3 GetPoint(float t) const;  // p1 for t = 0, p2 for t = 1
    // How much time the curve takes from a to b. A larger alpha gives more time to longer distances.
    float GetKnotInterval(engine::Vec3 a, engine::Vec3 b) const;
    // The point at the time u on a straight line that is at c at the time a, and at d at the time b.
    static engine::Vec3 Remap(float a, float b, engine::Vec3 c, engine::Vec3 d, float u);
};

// A smooth line through a list of points, made of one curve between each two of them. The line begins at the
// second point and ends at the last but one. The first and the last point only decide in which direction the
// line begins and ends.
class CatmullRomSpline {
public:
    // The spline does not copy the points, so the list must exist as long as the spline.
    CatmullRomSpline(const std::vector<engine::Vec3>& points, float alpha);

    CatmullRomCurve GetCurve(int i) const;  // from point i + 1 to point i + 2
    std::vector<CatmullRomCurve> GetAllCurves() const;

    float alpha = 0.5f;
    int pointCount, segmentCount;
    const std::vector<engine::Vec3>* controlPoints;
};

// The way of an enemy who jumps down from a roof or another high place.
struct JumpPathInfo {
    CatmullRomCurve jumpCurve;
    float distanceJumpX = 0, distanceJumpY = 0;  // metres forward and down
};

class JumpingCurveFactory {
public:
    // A curve from the take-off to the landing, which it reaches from above. A jump down begins straight
    // ahead with `isFar`. Otherwise it begins upwards, and more steeply with `isHigh`. Both are ignored for a
    // jump up.
    static CatmullRomCurve GetJumpCurve(engine::Vec3 jumpForward, engine::Vec3 jumpFrom, engine::Vec3 jumpTo,
                                        float alpha, bool isFar, bool isHigh);
    // `interval` is the part of the jump between two points: 0.1 gives about ten points.
    static std::vector<engine::Vec3> GetJumpPointsFromCurve(const CatmullRomCurve& curve, float interval);
};

}  // namespace Orvale
