#pragma once

#include "engine/animation/spline.h"
#include "engine/animation/wrap_mode.h"
#include "engine/render/particle_system.h"
#include "engine/render/trail.h"

namespace Orvale {

// What moves along a spline, or towards one.

// Runs particles with a trail from a spline's start to its end.
class SplineRunner : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool Play = false;

protected:
    void OnSceneStart() override;
    bool Run();  // for one frame; false when it is at the end, and back at the start

    engine::Ref<engine::ParticleSystem> Particle;
    float progress = 0;

private:
    engine::Ref<engine::Spline> Spline;
    engine::Ref<engine::Trail> Trail;
    float Duration = 1;
    int sortingLayer = 1;
};

// A light that runs along an edge again and again.
class BorderFx : public SplineRunner {
    DESCRIBED(SplineRunner)
private:
    void OnFrame() override;

    float Delay = 2, timeDelayCount = 0;
};

// One that runs when it is told to.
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

// Rides a metre above a spline, and looks ahead.
class SplineAnimatorCamera : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::Spline> spline;
    float speed = 1, targetOffSet = 0, passedTime = 0;  // in parts of the spline
    engine::WrapMode wrapMode = engine::WrapMode::Once;
};

// A body that a spline pulls, by the inverse square of their distance.
class SplineAnimatorGravity : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnPhysicsStep() override;

    engine::Ref<engine::Spline> spline;
    float gravityConstant = 9.81f;
    int iterations = 5;
};

}  // namespace Orvale
