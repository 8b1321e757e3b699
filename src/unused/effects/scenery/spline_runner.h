#pragma once

#include "engine/animation/spline.h"
#include "engine/render/particle_system.h"
#include "engine/render/trail.h"

namespace Orvale {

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

}  // namespace Orvale
