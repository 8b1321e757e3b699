#pragma once

#include <vector>

#include "engine/animation/spline.h"

namespace Orvale {

// A way through a battle map: a spline, sampled once into straight pieces, so that asking costs next to
// nothing.
class DRoute : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CalculateSegments();  // before the first question
    bool isValid() const { return !positions.empty(); }

    // From 0, the beginning, to 1.
    engine::Vec3 GetPositionOnRoute(float t) const;
    engine::Rotation GetOrientationOnRoute(float t) const;
    float GetLength() const { return spline->Length(); }

    engine::Ref<engine::Spline> spline;  // by default the one on the same object
    int numSegments = 32;

private:
    void OnCreate() override;
    // The piece of t, and how far into it.
    std::size_t Piece(float t, float& part) const;

    std::vector<engine::Vec3> positions;
    std::vector<engine::Rotation> orientations;
};

}  // namespace Orvale
