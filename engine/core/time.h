#pragma once

#include <cstdint>

// The game's clock in seconds. "Scaled" time runs as fast as Scale() says: at 0.5 it is slow motion, and at 0
// everything that uses it stands still, while frames go on. Unscaled time always runs at the usual speed.
namespace engine {

class Time {
public:
    // In a physics step, Delta and UnscaledDelta are the length of the step. Frames of more than 1/3 s count
    // as 1/3 s.
    static float Now();    // scaled, since the start of the run
    static float Delta();  // scaled, since the last frame
    static float UnscaledNow();
    static float UnscaledDelta();
    // Seconds since about the start of the run (see MonotonicClock). Unlike the other times, this one also
    // goes on during a frame, and while the player is away. In a run without a window, only frames move it.
    static float RealNow();
    static float SinceSceneLoad();  // scaled, since the last scene was loaded
    static std::int64_t Frame();    // the number of the current frame

    static float Scale();
    static void SetScale(float scale);  // from 0 to 100

    static float PhysicsStep();  // scaled seconds from one physics step to the next
    static void SetPhysicsStep(float seconds);

    // Now and UnscaledNow in double precision, for long waits.
    static double ExactNow();
    static double ExactUnscaledNow();
};

// The values behind Time. Only the engine changes them.
struct Clock {
    double now = 0, unscaledNow = 0, sceneLoadedAt = 0;
    float delta = 0, unscaledDelta = 0, scale = 1, physicsStep = 0.02f;
    double physicsDebt = 0;  // scaled seconds that have passed, but that physics has not simulated yet
    std::int64_t frame = 0;
    bool inPhysicsStep = false;

    static Clock& Current();
};

}  // namespace engine
