#pragma once

#include <cstdint>

// The game's clock in seconds. "Scaled" time runs as fast as Scale() says: at 0.5 it is slow motion, and at 0
// everything that uses it stands still, while frames go on. Unscaled time always runs at the usual speed.
namespace engine {

class Time {
public:
    static float Now();    // scaled, since the start of the run
    static float Delta();  // scaled, since the last frame. In a physics step it is the length of the step.
    static float UnscaledNow();
    static float UnscaledDelta();
    // Seconds since the start of the run, read from the machine's clock. Unlike the other times, this one
    // also goes on during a frame, and while the game is paused because the player is away.
    static float RealNow();
    static float SinceSceneLoad();  // scaled
    static std::int64_t Frame();    // the number of the current frame

    static float Scale();
    static void SetScale(float scale);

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
