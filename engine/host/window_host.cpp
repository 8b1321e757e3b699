#include <chrono>
#include <random>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/host/host.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"

namespace engine {

namespace {

double RealSecondsNow() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

void WindowHost::Open(const HostOptions& options) {
    window = std::make_unique<Window>(title, options.width, options.height);
    drawer = std::make_unique<FrameDrawer>();
    Screen::SetSize(window->Size());
    lastFrame = RealSecondsNow();
}

std::uint64_t WindowHost::UsualSeed() const {
    std::random_device chance;
    return std::uint64_t{chance()} << 32 | chance();
}

void WindowHost::TakeEvents() {
    using Kind = WindowEvent::Kind;
    for (const WindowEvent& event : window->TakeEvents()) {
        switch (event.kind) {
            case Kind::PointerDown:
                Input::Press(event.finger, event.position);
                break;
            case Kind::PointerMove:
                Input::Move(event.finger, event.position);
                break;
            case Kind::PointerUp:
                Input::Release(event.finger);
                break;
            case Kind::Wheel:
                Input::TurnWheel(event.position);
                break;
            case Kind::KeyDown:
                Input::PressKey(event.key);
                break;
            case Kind::KeyUp:
                Input::ReleaseKey(event.key);
                break;
            case Kind::Focus:
            case Kind::Blur:
                if (isAway == (event.kind == Kind::Blur)) break;
                isAway = !isAway;
                FrameLoop::TellFocus(!isAway);
                FrameLoop::TellPause(isAway);
                break;
            case Kind::Close:
                FrameLoop::Quit();
                break;
        }
    }
}

// While the player is in another window the game stands still.
float WindowHost::PrepareFrame() {
    TakeEvents();
    Screen::SetSize(window->Size());
    const double now = RealSecondsNow();
    const auto passed = static_cast<float>(now - std::exchange(lastFrame, now));
    if (!isAway) return passed;
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    return 0;
}

void WindowHost::ShowFrame() {
    drawer->Draw(Screen::Size());
    window->Present();
}

}  // namespace engine
