#pragma once

#include <cmath>

#include "engine/animation/gradient.h"
#include "engine/core/describe.h"

namespace Orvale {

// A gradient that can be brighter than white, and begins again after its end.
struct GradientHDR {
    DESCRIBED_RECORD()
    engine::Gradient gradient;
    float intensity = 1;

    // The intensity counts for alpha too.
    engine::Colour Evaluate(float t) const { return gradient.At(t - std::floor(t)) * intensity; }
};

}  // namespace Orvale
