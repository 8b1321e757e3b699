/*
 * Answers queries from one Clock per run, except RealNow, which reads the monotonic clock, and
 * limits the values that the setters store there.
 */
#include "engine/core/time.h"

#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"

namespace engine {

namespace {
PerRun<Clock> clock;
}

Clock& Clock::Current() { return *clock; }

// Narrowed only here: after 100000 s, neighbouring floats are about 0.008 s apart.
float Time::Now() { return static_cast<float>(clock->now); }
float Time::Delta() { return clock->inPhysicsStep ? clock->physicsStep : clock->delta; }
float Time::UnscaledNow() { return static_cast<float>(clock->unscaledNow); }
float Time::UnscaledDelta() { return clock->inPhysicsStep ? clock->physicsStep : clock->unscaledDelta; }
float Time::RealNow() { return static_cast<float>(MonotonicClock::Seconds()); }
// Subtracts in double first, so a short time since loading stays exact late in a run.
float Time::SinceSceneLoad() { return static_cast<float>(clock->now - clock->sceneLoadedAt); }
std::int64_t Time::Frame() { return clock->frame; }
float Time::Scale() { return clock->scale; }
void Time::SetScale(float scale) {
    constexpr float kFastest = 100;
    // -1 becomes 0, and 250 becomes 100.
    clock->scale = std::clamp(scale, 0.0f, kFastest);
}
float Time::PhysicsStep() { return clock->physicsStep; }
void Time::SetPhysicsStep(float seconds) {
    constexpr float kShortest = 0.001f;
    // Zero or less becomes 0.001 s.
    clock->physicsStep = std::max(seconds, kShortest);
}
double Time::ExactNow() { return clock->now; }
double Time::ExactUnscaledNow() { return clock->unscaledNow; }

}  // namespace engine
