#include <chrono>
#include <cmath>
#include <random>
#include <thread>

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

constexpr double kUnseenFrame = 1.0 / 15;  // seconds that a frame lasts while nobody looks at the game
// When another window takes the focus, the input is blocked for so many seconds. This ends all touches,
// because the game's window isn't told when the player releases a button over the other window.
constexpr float kSecondsToLetGo = 0.3f;
// After so many seconds without input, the host assumes that nobody looks at the game. The second value is
// for a game that has lost the focus to another window.
constexpr double kLongestRest = 60, kLongestRestBehindOthers = 1;

// The date in seconds, minus the time of the machine's monotonic clock. This clock stands still while the
// machine sleeps, so the result grows by the length of each sleep.
double DateAheadOfClock() { return WallClock::UtcNow().ToUnixSeconds() - MonotonicClock::Seconds(); }

// This empty file exists while the window fills the screen. The settings store can't hold this setting,
// because the store follows the player to his other machines.
constexpr std::string_view kFullScreenFile = "full_screen";

void SwitchFullScreen() {
    const bool isFull = Display::SwitchFullScreen();
    try {
        if (isFull)
            UserFiles::Write(kFullScreenFile, "");
        else
            UserFiles::Remove(kFullScreenFile);
    } catch (const Error& error) {
        log::Warning(std::string("the full screen setting can't be saved: ") + error.what());
    }
}

// For CaughtMove and Wheel, `event.position` is the distance of the move.
void TakeInput(const WindowEvent& event) {
    using Kind = WindowEvent::Kind;
    switch (event.kind) {
        case Kind::PointerDown:
            Texts::SetForFinger(event.finger != 0);  // texts say "touch", or "click" for the mouse, finger 0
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
            return Input::Type(event.key);  // here `key` is the typed text
        default:
            return;
    }
}

}  // namespace

// A window that plays a script always has the size from the options, because its screenshots get the same
// size. A person's window fills the screen if it did so last time. Otherwise the options may give its size,
// or leave the choice to the window.
void WindowHost::Open(const HostOptions& options) {
    Mixer::Current().OpenSpeakers();
    const bool isForPerson = options.script.empty();
    const bool choosesSize = isForPerson && !options.hasSize;
    const Vec2 size{static_cast<float>(options.width), static_cast<float>(options.height)};
    const bool isFullScreen = isForPerson && UserFiles::Read(kFullScreenFile);
    Display::Open(title, choosesSize ? Vec2{} : size, isFullScreen);
    lastUsed = SteadySeconds();
    lastFrame = lastUsed;
    dateAheadTold = DateAheadOfClock();
    dateAhead = dateAheadTold;
}

std::uint64_t WindowHost::UsualSeed() const {
    std::random_device randomDevice;  // each call gives 32 bits
    return std::uint64_t{randomDevice()} << 32 | randomDevice();
}

// Pauses the game, or ends the pause.
void WindowHost::SetAway(bool away) {
    if (isAway == away) return;
    isAway = away;
    FrameLoop::TellPause(away);
    if (away) Mixer::Current().Rest();  // no sound until the next frame
}

// Waits until the next frame is due. While nobody seems to look at the game, frames are rare, and new input
// ends the wait early. Code that loads something asks for the full speed with Application::BusyFrame.
void WindowHost::WaitForFrame() const {
    const double now = SteadySeconds();
    const bool isLoading = *Application::BusyFrame == Time::Frame();
    const bool wasUsedLately = now < lastUsed + (isBehind ? kLongestRestBehindOthers : kLongestRest);
    const bool isSeen = playsScript || MouseAim::IsOn() || isLoading || wasUsedLately;
    const double secondsLeft = lastFrame + (isSeen ? Display::ShortestFrame() : kUnseenFrame) - now;
    if (secondsLeft <= 0) return;
    if (isSeen)
        std::this_thread::sleep_for(std::chrono::duration<double>(secondsLeft));
    else
        Display::WaitForEvent(secondsLeft);
}

// Finds out whether the machine has slept since the last frame. Even a short sleep may have erased what
// cameras have drawn into pictures. After a long sleep the host reports a pause and its end, because the game
// looks at the date when a pause ends.
void WindowHost::NoticeSleep() {
    constexpr double kShortSleep = 1, kLongSleep = 30;  // seconds
    const double before = dateAhead;
    dateAhead = DateAheadOfClock();
    if (std::abs(dateAhead - before) > kShortSleep) RenderTexture::LoseAll();
    if (std::abs(dateAhead - dateAheadTold) < kLongSleep) return;
    dateAheadTold = dateAhead;
    if (isAway) return;
    FrameLoop::TellPause(true);
    FrameLoop::TellPause(false);
}

// The game pauses while its window is minimised, and when it loses the focus while the mouse aims. A game
// that a script plays goes on behind other windows and when it is minimised. Returns how many seconds the
// next frame lasts, or 0 for no frame.
float WindowHost::PrepareFrame() {
    using Kind = WindowEvent::Kind;
    mouse.Update(/*mayAim=*/!playsScript, &Display::CatchMouse);
    WaitForFrame();
    for (const WindowEvent& event : Display::TakeEvents()) {
        lastUsed = SteadySeconds();
        if (mouse.Takes(event)) continue;  // the click that only catches the mouse again
        if (event.kind == Kind::Close) {
            FrameLoop::Quit();
        } else if (event.kind == Kind::Focus || event.kind == Kind::Blur) {
            const bool hasFocus = event.kind == Kind::Focus;
            isBehind = !hasFocus;
            FrameLoop::TellFocus(hasFocus);
            if (hasFocus || MouseAim::IsOn())
                SetAway(!hasFocus);
            else if (!playsScript)
                Input::Block(kSecondsToLetGo);
        } else if (event.kind == Kind::Minimise || event.kind == Kind::Restore) {
            SetAway(event.kind == Kind::Minimise && !playsScript);
        } else if (event.kind == Kind::SwitchFullScreen) {
            SwitchFullScreen();
        } else {
            TakeInput(event);
        }
    }
    NoticeSleep();
    const double now = SteadySeconds();
    const auto passed = static_cast<float>(now - lastFrame);
    lastFrame = now;
    FrameTimes::BeginFrame();
    if (!isAway) return passed;
    // There is no frame during a pause. The sleep keeps the loop from using a whole processor core.
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    return 0;
}

}  // namespace engine
