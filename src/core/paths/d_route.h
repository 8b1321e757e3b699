#pragma once

#include <vector>

#include "engine/animation/spline.h"

namespace Orvale {

// A curved way through a battle map, for enemies and things that move along it. The curve is a spline. It is
// divided into straight segments once, because asking the spline itself in each frame would take longer.
class DRoute : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CalculateSegments();  // must be called before the route is used
    bool isValid() const { return !positions.empty(); }

    // `t` is the place on the route, from 0 at its beginning to 1 at its end.
    engine::Vec3 GetPositionOnRoute(float t) const;
    engine::Rotation GetOrientationOnRoute(float t) const;
    float GetLength() const { return spline->Length(); }

    engine::Ref<engine::Spline> spline;  // if this is not set, OnCreate takes the spline on the same object
    int numSegments = 32;                // more segments follow the curve more closely

private:
    void OnCreate() override;
    // Gives the number of the segment in which `t` lies, and sets `part` to the place in it, from 0 to 1.
    std::size_t Segment(float t, float& part) const;

    // The places and directions at the beginning of each segment, and at the end of the last one.
    std::vector<engine::Vec3> positions;
    std::vector<engine::Rotation> orientations;
};

}  // namespace Orvale
