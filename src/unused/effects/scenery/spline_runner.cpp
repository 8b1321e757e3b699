/*
 * Gives subclasses a run in steps of one frame: Run starts the particles at progress 0, moves them
 * along the spline and tells whether to go on. Subclasses decide when to call it.
 */
#include "unused/effects/scenery/spline_runner.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time;

DESCRIBE(SplineRunner, Play, Spline, Particle, Trail, Duration, sortingLayer)

void SplineRunner::OnSceneStart() {
    Trail->SetOrder(sortingLayer);
    Particle->SetOrder(sortingLayer);
}

bool SplineRunner::Run() {
    if (progress == 0) Particle->Play();
    // With a Duration of 2, a frame of 0.02 seconds adds 0.01.
    const bool goesOn = (progress += Time::Delta() / Duration) <= 1;
    Trail->SetGrowing(goesOn);
    if (!goesOn) {
        progress = 0;
        // Growth is off and the trail cleared before the particles jump back to the start below,
        // so that no streak follows the jump.
        Trail->Clear();
        Particle->Stop();
    }
    Particle->SetPosition(Spline->PositionAt(progress));
    return goesOn;
}

}  // namespace Orvale
