/*
 * Holds a run back until startEffectTime has passed, then moves it on once a frame through Run.
 * When the run ends, loop decides whether another follows after the same delay.
 */
#include "unused/effects/scenery/test_spline.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time;

DESCRIBE(TestSpline, loop, playOnAwake, delay, PlayEF, StopEF)

void TestSpline::OnSceneStart() {
    SplineRunner::OnSceneStart();
    if (playOnAwake) PlayEF();
}

void TestSpline::PlayEF() {
    progress = 0;
    Play = true;
    startEffectTime = Time::Now() + delay;
}

void TestSpline::StopEF() {
    if (Particle) Particle->Stop(), Particle->Clear();
    startEffectTime = Time::Now() + delay;
}

void TestSpline::OnFrame() {
    // Run comes last because it moves the particles; the checks before it keep them still while
    // waiting.
    if (!Play || Time::Now() <= startEffectTime || Run()) return;
    Play = loop;
    startEffectTime = Time::Now() + delay;
}

}  // namespace Orvale
