#pragma once

#include "unused/effects/scenery/spline_runner.h"

namespace Orvale {

// A light that runs along an edge again and again.
class BorderFx : public SplineRunner {
    DESCRIBED(SplineRunner)
private:
    void OnFrame() override;

    float Delay = 2, timeDelayCount = 0;
};

}  // namespace Orvale
