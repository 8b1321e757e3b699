#include <chrono>
#include <cmath>
#include <random>
#include <thread>
#include <utility>

#include "engine/audio/mixer.h"
#include "engine/core/error.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/host/host.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/render/display.h"
#include "engine/render/frame_times.h"
#include "engine/render/render_texture.h"
#include "engine/ui/texts.h"

namespace engine {

namespace {

constexpr float kSecondsToLetGo = 0.3f;
constexpr double kUnseenFrame = 1.0 / 15;
constexpr double kUntouched = 60, kUntouchedBehind = 1;  // seconds until nobody looks
constexpr double kNap = 1, kSleep = 30;

double DateAheadOfClock() { return WallClock::UtcNow().ToUnixSeconds() - MonotonicClock::Seconds(); }

// It is there while the window fills the screen. The settings store is no place for it: that goes with the
// player to his other machines.
constexpr std::string_view kFullScreenFile = "full_screen";

void SwitchFullScreen() {
    const bool isFull = Display::SwitchFullScreen();
    try {
        isFull ? UserFiles::Write(kFullScreenFile, "") : UserFiles::Remove(kFullScreenFile);
    } catch (const Error& error) {
        log::Warning(std::string("the full screen setting can't be saved: ") + error.what());
    }
}

void TakeInput(const WindowEvent& event) {
    using Kind = WindowEvent::Kind;
    switch (event.kind) {
        case Kind::PointerDown:
            Texts::SetForFinger(event.finger != 0);
            return Input::Press(event.finger, event.position);
        case Kind::PointerMove:
            return Input::Move(event.finger, event.position);
        case Kind::PointerUp:
            return Input::Release(event.finger);
        case Kind::CaughtMove:
            return MouseAim::Move(event.position);
        case Kind::Wheel:
            return Input::TurnWheel(event.position);
        case Kind::KeyDown:
            return Input::PressKey(event.key);
        case Kind::KeyUp:
            return Input::ReleaseKey(event.key);
        case Kind::Text:
            return Input::Type(event.key);
        default:
            return;
    }
}

}  // namespace

// A script's window has the size that its pictures shall have.
void WindowHost::Open(const HostOptions& options) {
    Mixer::Current().OpenSpeakers();
    const bool isFree = options.script.empty();
    const Vec2 size{static_cast<float>(options.width), static_cast<float>(options.height)};
    Display::Open(title, isFree && !options.hasSize ? Vec2{} : size,
                  isFree && UserFiles::Read(kFullScreenFile));
    lastFrame = lastUsed = SteadySeconds();
    dateAhead = dateAheadTold = DateAheadOfClock();
}

std::uint64_t WindowHost::UsualSeed() const {
    std::random_device chance;
    return std::uint64_t{chance()} << 32 | chance();
}

void WindowHost::SetAway(bool away) {
    if (std::exchange(isAway, away) == away) return;
    FrameLoop::TellPause(away);
    if (away) Mixer::Current().Rest();
}

// Nobody looks at a game behind another window, or one that he hasn't touched for long. What he does then
// ends the wait.
void WindowHost::WaitForFrame() const {
    const double now = SteadySeconds();
    const bool isSeen = playsScript || MouseAim::IsOn() || *Application::BusyFrame == Time::Frame() ||
                        now < lastUsed + (isBehind ? kUntouchedBehind : kUntouched);
    const double early = lastFrame + (isSeen ? Display::ShortestFrame() : kUnseenFrame) - now;
    if (early <= 0) return;
    if (isSeen)
        std::this_thread::sleep_for(std::chrono::duration<double>(early));
    else
        Display::WaitForEvent(early);
}

// While a machine sleeps its clock stands still, but the date goes on. Even after a nap the graphics card may
// have lost the pictures that cameras drew into. After a longer sleep the game is told of a pause, as it then
// asks for the date.
void WindowHost::NoticeSleep() {
    const double before = std::exchange(dateAhead, DateAheadOfClock());
    if (std::abs(dateAhead - before) > kNap) RenderTexture::LoseAll();
    if (std::abs(dateAhead - dateAheadTold) < kSleep) return;
    dateAheadTold = dateAhead;
    if (isAway) return;
    FrameLoop::TellPause(true);
    FrameLoop::TellPause(false);
}

// While the window is minimised the game stands still, unless a script plays it. So it does when another
// window takes away the mouse that aims.
float WindowHost::PrepareFrame() {
    mouse.Update(!playsScript, &Display::CatchMouse);
    WaitForFrame();
    for (const WindowEvent& event : Display::TakeEvents()) {
        lastUsed = SteadySeconds();
        if (mouse.Takes(event)) continue;
        if (event.kind == WindowEvent::Kind::Close) {
            FrameLoop::Quit();
        } else if (event.kind == WindowEvent::Kind::Focus || event.kind == WindowEvent::Kind::Blur) {
            const bool hasFocus = event.kind == WindowEvent::Kind::Focus;
            isBehind = !hasFocus;
            FrameLoop::TellFocus(hasFocus);
            if (hasFocus || MouseAim::IsOn())
                SetAway(!hasFocus);
            else if (!playsScript)
                Input::Block(kSecondsToLetGo);  // that a button is released over the other window isn't heard
        } else if (event.kind == WindowEvent::Kind::Minimise || event.kind == WindowEvent::Kind::Restore) {
            SetAway(event.kind == WindowEvent::Kind::Minimise && !playsScript);
        } else if (event.kind == WindowEvent::Kind::SwitchFullScreen) {
            SwitchFullScreen();
        } else {
            TakeInput(event);
        }
    }
    NoticeSleep();
    const double now = SteadySeconds();
    const auto passed = static_cast<float>(now - std::exchange(lastFrame, now));
    FrameTimes::BeginFrame();
    if (!isAway) return passed;
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    return 0;
}

}  // namespace engine
