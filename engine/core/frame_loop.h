#pragma once

#include <cstdint>
#include <functional>

// Runs the game frame by frame. The window, headless runs and tests call it.
namespace engine {

// The moments in a frame at which modules of the engine can run code, in this order.
enum class FramePart {
    Input,
    Physics,     // after each physics step, when all components have run OnPhysicsStep
    Navigation,  // after OnFrame, routines, timers and tweens
    Animation,
    Layout,  // after OnLateFrame, and after destroyed objects were removed
    Draw,
};

class FrameLoop {
public:
    static void Start(std::uint64_t seed);  // for random numbers
    static void Step(float realSeconds);    // runs one frame
    static void End();

    static void Quit();
    static bool WantsToQuit();

    static void TellPause(bool paused);
    static void TellFocus(bool focused);
};

// Lets a module run code in every frame:
//     static const FrameJob job(FramePart::Animation, [] { ... });
struct FrameJob {
    FrameJob(FramePart part, void (*run)());
};

}  // namespace engine
