#pragma once

#include "unused/effects/scenery/spline_runner.h"

namespace Orvale {

// A light that runs along a spline when it is told to, once or again and again.
class TestSpline : public SplineRunner {
    DESCRIBED(SplineRunner)
public:
    void PlayEF();
    void StopEF();

private:
    void OnSceneStart() override;
    void OnEnable() override { StopEF(); }
    void OnDisable() override { StopEF(); }
    void OnFrame() override;

    bool loop = false, playOnAwake = false;
    float delay = 0, startEffectTime = 0;
};

}  // namespace Orvale
