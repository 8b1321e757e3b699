/*
 * Evaluates curves by repeated linear interpolation between unevenly spaced knots. The spline
 * turns each window of four neighbouring points into a curve with its own copies of them, while
 * the jump factory adds two outer points to a take-off and a landing and can sample the result.
 */
#include "core/paths/catmull_rom.h"

#include <cmath>

#include "engine/core/error.h"

namespace Orvale {

using engine::Vec3;

Vec3 CatmullRomCurve::GetPoint(float t) const {
    const float t1 = GetKnotInterval(p0, p1), t2 = t1 + GetKnotInterval(p1, p2),
                t3 = t2 + GetKnotInterval(p2, p3);
    // The knot of p0 is 0, and only the stretch between the knots of p1 and p2 is used.
    const float u = t1 + (t2 - t1) * t;
    const Vec3 a1 = Remap(0, t1, p0, p1, u), a2 = Remap(t1, t2, p1, p2, u), a3 = Remap(t2, t3, p2, p3, u);
    const Vec3 b1 = Remap(0, t2, a1, a2, u), b2 = Remap(t1, t3, a2, a3, u);
    return Remap(t1, t2, b1, b2, u);
}

float CatmullRomCurve::GetKnotInterval(Vec3 a, Vec3 b) const {
    // This is the distance to the power alpha: for points 4 apart and alpha 0.5, 16 to the power
    // 0.25 gives 2.
    return std::pow((b - a).SquaredLength(), alpha / 2);
}

Vec3 CatmullRomCurve::Remap(float a, float b, Vec3 c, Vec3 d, float u) {
    // Here a and b must differ, so neighbouring points must not coincide when alpha is above 0.
    return c + (d - c) * ((u - a) / (b - a));
}

CatmullRomSpline::CatmullRomSpline(const std::vector<Vec3>& points, float alpha)
    : alpha(alpha),
      pointCount(static_cast<int>(points.size())),
      segmentCount(pointCount - 3),
      controlPoints(&points) {}

CatmullRomCurve CatmullRomSpline::GetCurve(int i) const {
    // The list's present size counts here, not the stored pointCount. Five points allow curves 0
    // and 1.
    if (i < 0 || i + 3 >= std::ssize(*controlPoints))
        throw engine::Error("a spline through " + std::to_string(controlPoints->size()) +
                            " points has no curve " + std::to_string(i));
    const Vec3* point = &(*controlPoints)[static_cast<std::size_t>(i)];
    return {point[0], point[1], point[2], point[3], alpha};
}

std::vector<CatmullRomCurve> CatmullRomSpline::GetAllCurves() const {
    std::vector<CatmullRomCurve> curves;
    for (int i = 0; i < segmentCount; ++i) curves.push_back(GetCurve(i));
    return curves;
}

CatmullRomCurve JumpingCurveFactory::GetJumpCurve(Vec3 jumpForward, Vec3 jumpFrom, Vec3 jumpTo, float alpha,
                                                  bool isFar, bool isHigh) {
    Vec3 before{0, -1, 0};  // a jump up begins from straight below, any other from behind
    if (jumpFrom.y < jumpTo.y) {
        alpha += 0.15f;
    } else if (isFar) {
        before = -jumpForward;
        alpha -= 0.15f;
    } else {
        before = -jumpForward - Vec3(0, isHigh ? 4 : 1, 0);
    }
    return {jumpFrom + before, jumpFrom, jumpTo, jumpTo + Vec3(0, -1, 0), alpha};
}

std::vector<Vec3> JumpingCurveFactory::GetJumpPointsFromCurve(const CatmullRomCurve& curve, float interval) {
    // The negated comparison also rejects NaN. With an interval of 0 the loop below would never
    // end.
    if (!(interval > 0)) throw engine::Error("the distance between points along a jump must be above 0");
    std::vector<Vec3> points;
    for (float t = 0; t <= 1; t += interval) points.push_back(curve.GetPoint(t));
    return points;
}

}  // namespace Orvale
