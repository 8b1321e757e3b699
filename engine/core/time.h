#pragma once

#include <cstdint>

// The one clock of the game. At scale 0 everything scaled stands still; frames go on.
namespace engine {

class Time {
public:
    static float Now();    // scaled seconds since start
    static float Delta();  // of this frame; inside a physics step, the step's length
    static float UnscaledNow();
    static float UnscaledDelta();
    // Real seconds since start, as the wall clock counts them: also within a frame, and while the game stands
    // still because the player is away.
    static float RealNow();
    static float SinceSceneLoad();  // scaled
    static std::int64_t Frame();

    static float Scale();
    static void SetScale(float scale);

    static float PhysicsStep();
    static void SetPhysicsStep(float seconds);

    // The clocks in double precision, for long waits.
    static double ExactNow();
    static double ExactUnscaledNow();
};

// What the frame loop drives; game code only reads.
struct Clock {
    double now = 0, unscaledNow = 0, sceneLoadedAt = 0;
    float delta = 0, unscaledDelta = 0, scale = 1, physicsStep = 0.02f;
    double physicsDebt = 0;  // scaled seconds that physics has still to go
    std::int64_t frame = 0;
    bool inPhysicsStep = false;

    static Clock& Current();
};

}  // namespace engine
