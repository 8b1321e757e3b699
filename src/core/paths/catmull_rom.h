#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace Orvale {

// A curve from p1 to p2 that p0 and p3 only bend. How tightly, `alpha` says: 0 uniform, 0.5 centripetal,
// 1 chordal.
struct CatmullRomCurve {
    engine::Vec3 p0, p1, p2, p3;
    float alpha = 0.5f;

    engine::Vec3 GetPoint(float t) const;  // from 0 to 1
    float GetKnotInterval(engine::Vec3 a, engine::Vec3 b) const;
    static engine::Vec3 Remap(float a, float b, engine::Vec3 c, engine::Vec3 d, float u);
};

// The curves through a list of points; the first and the last point only bend.
class CatmullRomSpline {
public:
    // The list stays the caller's.
    CatmullRomSpline(const std::vector<engine::Vec3>& points, float alpha);

    CatmullRomCurve GetCurve(int i) const;
    std::vector<CatmullRomCurve> GetAllCurves() const;

    float alpha = 0.5f;
    int pointCount, segmentCount;
    const std::vector<engine::Vec3>* controlPoints;
};

struct JumpPathInfo {
    CatmullRomCurve jumpCurve;
    float distanceJumpX = 0, distanceJumpY = 0;
};

class JumpingCurveFactory {
public:
    // From the take-off to the landing, where the curve points downward.
    static CatmullRomCurve GetJumpCurve(engine::Vec3 jumpForward, engine::Vec3 jumpFrom, engine::Vec3 jumpTo,
                                        float alpha, bool isFar, bool isHigh);
    static std::vector<engine::Vec3> GetJumpPointsFromCurve(const CatmullRomCurve& curve, float interval);
};

}  // namespace Orvale
