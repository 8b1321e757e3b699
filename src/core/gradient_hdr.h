#pragma once

#include <cmath>

#include "engine/animation/gradient.h"
#include "engine/core/describe.h"

namespace Orvale {

// A gradient whose colours can be brighter than white, for things that glow.
struct GradientHDR {
    DESCRIBED_RECORD()
    engine::Gradient gradient;
    float intensity = 1;

    // Only the fraction of `t` counts, so the gradient repeats: 1.25 gives the same colour as 0.25. The
    // intensity multiplies all channels, including alpha.
    engine::Colour Evaluate(float t) const { return gradient.At(t - std::floor(t)) * intensity; }
};

}  // namespace Orvale
