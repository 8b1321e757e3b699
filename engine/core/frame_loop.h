#pragma once

#include <cstdint>
#include <functional>

// Runs the game frame by frame. The game's window, runs without a window, and tests call it.
namespace engine {

// The moments in a frame at which modules of the engine can run code, in this order.
enum class FramePart {
    Input,       // at the beginning of the frame
    Physics,     // after each physics step, when all components have run OnPhysicsStep
    Navigation,  // after OnFrame, routines, timers and tweens
    Animation,
    Layout,  // after OnLateFrame, and after destroyed objects were removed
    Draw,
};

class FrameLoop {
public:
    static void Start(std::uint64_t seed);  // begins a run; `seed` is for random numbers
    static void Step(float realSeconds);    // runs one frame
    static void End();                      // destroys all objects and other values of the run

    static void Quit();         // ends the game after this frame
    static bool WantsToQuit();  // whether Quit was called

    // Calls OnPause or OnFocus of all components.
    static void TellPause(bool paused);
    static void TellFocus(bool focused);
};

// Lets a module run code in every frame:
//     static const FrameJob job(FramePart::Animation, [] { ... });
struct FrameJob {
    FrameJob(FramePart part, void (*run)());
};

}  // namespace engine
