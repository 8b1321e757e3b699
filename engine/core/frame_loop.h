#pragma once

#include <cstdint>
#include <functional>

// One run of the game, frame by frame. The hosts and the tests drive it.
namespace engine {

// Where a module of the engine takes part in each frame, in this order.
enum class FramePart {
    Input,
    Physics,     // once for every physics step, after the components' own
    Navigation,  // after frames, routines, timers and tweens
    Animation,
    Layout,  // after late frames and destroys
    Draw,
};

class FrameLoop {
public:
    static void Start(std::uint64_t seed);
    static void Step(float realSeconds);
    static void End();

    static void Quit();
    static bool WantsToQuit();

    static void TellPause(bool paused);
    static void TellFocus(bool focused);
};

// Makes a module take part:  static const FrameJob job(FramePart::Animation, [] { ... });
struct FrameJob {
    FrameJob(FramePart part, void (*run)());
};

}  // namespace engine
