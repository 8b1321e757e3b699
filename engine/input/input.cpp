#include "engine/input/input.h"

#include <algorithm>
#include <set>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/clicks.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"

// The game sees at most one press or release of each finger in a frame, so that it misses none. If a whole
// tap happens between two frames, the next frame has the press, and the frame after it the release.
namespace engine {

namespace {

struct FingerEvent {
    enum class Kind { Press, Move, Release };
    Kind kind;
    int finger;
    Vec2 position;
};

// Fields that begin with `new` collect what the host reports. The next frame moves their content to the
// fields that the game reads. All times are real seconds, by Time::ExactUnscaledNow.
struct InputState {
    std::vector<FingerEvent> newEvents;
    std::vector<Touch> touches;
    std::vector<std::string> newKeys, pressedKeys;
    std::set<std::string, std::less<>> heldKeys;
    std::string newText, text;
    Vec2 newWheel, wheel;
    Vec2 mousePosition;
    std::optional<Vec2> pointerPosition;  // where the mouse or any finger was last
    double blockedUntil = 0;

    // ---- The mouse that aims
    std::optional<Vec2> aimPlace;  // where the aiming finger comes down; empty while the mouse points
    bool isMouseCaught = false, isAimStill = false;  // a still mouse is caught, but moves no finger
    Vec2 newAimMove;
    double lastAimMove = 0;  // when the mouse moved last

    // ---- The latest series of quick clicks
    Clicks clicks;
    const void* lastClickedWidget = nullptr;  // only compared, as the widget may be gone
    Vec2 lastPressPlace;
    double lastPressTime = 0;
};

constexpr int kPointingMouse = 0;  // the mouse is finger 0 while it doesn't aim

PerRun<InputState> input;

Touch* FindTouch(int finger) {
    const auto touch = std::ranges::find(input->touches, finger, &Touch::finger);
    return touch == input->touches.end() ? nullptr : &*touch;
}

// Adds the press to the latest series of quick clicks, or begins a new series.
void NotePress(Vec2 place) {
    constexpr double kLongestPause = 1;  // seconds between two clicks of a series
    // The distance between two clicks of a series, as a part of the screen's height. Neighbouring buttons lie
    // further apart.
    constexpr float kLongestDistance = 0.05f;
    const double now = Time::ExactUnscaledNow();
    const bool isSoon = now < input->lastPressTime + kLongestPause;
    const bool isNear = (place - input->lastPressPlace).Length() < kLongestDistance * Screen::Size().y;
    if (!isSoon || !isNear) {
        input->clicks = {.began = now};
        input->lastClickedWidget = nullptr;
    }
    input->lastPressPlace = place;
    input->lastPressTime = now;
}

// Changes the touches as the event says. Returns false, without a change, if the event has to wait for the
// next frame, because the finger was pressed or released in this frame already.
bool Apply(const FingerEvent& event) {
    using Kind = FingerEvent::Kind;
    Touch* touch = FindTouch(event.finger);
    if (event.kind == Kind::Press) {
        const bool isDown = touch && !touch->Ended();
        if (isDown) return true;  // another press without a release changes nothing
        if (touch) return false;  // the finger was lifted in this frame
        NotePress(event.position);
        if (!Input::IsBlocked())
            input->touches.push_back({event.finger, Touch::Phase::Began, event.position, event.position});
        return true;
    }
    if (!touch) return true;  // the mouse moves without a button, or the press came while input was blocked
    if (touch->Ended()) return false;
    if (event.kind == Kind::Release) {
        if (touch->Began()) return false;
        touch->phase = Touch::Phase::Ended;
    } else {
        touch->moved += event.position - touch->position;
        touch->position = event.position;
    }
    return true;
}

// Puts down, drags or lifts the finger of the mouse that aims. Touch::moved has the mouse's whole movement.
// Touch::position stays near the start, so that the finger never leaves the part of the screen in which the
// game takes touches for aiming.
void MoveAimingFinger(InputState& state) {
    constexpr float kPixelsPerUnit = 0.3f;   // the mouse counts its movement in a unit of its own
    constexpr float kLongestReach = 0.24f;   // from the finger's start, as a part of the screen's width
    constexpr float kSecondsToLift = 0.25f;  // how long the mouse rests until the finger is lifted
    const Vec2 unitsMoved = std::exchange(state.newAimMove, {});
    const Vec2 moved = unitsMoved * kPixelsPerUnit;
    const bool mayAim = state.isMouseCaught && state.aimPlace && !state.isAimStill && !Input::IsBlocked();
    const bool hasMoved = !(moved == Vec2{});
    const double now = Time::ExactUnscaledNow();
    if (hasMoved) state.lastAimMove = now;
    Touch* finger = FindTouch(MouseAim::kFinger);
    if (!finger && mayAim && hasMoved)
        finger = &state.touches.emplace_back(
            Touch{MouseAim::kFinger, Touch::Phase::Began, *state.aimPlace, *state.aimPlace});
    if (!finger) return;
    // The finger is also lifted when the game has chosen another place for it.
    const bool isLifted =
        !mayAim || finger->start != *state.aimPlace || now > state.lastAimMove + kSecondsToLift;
    if (isLifted) {
        finger->phase = Touch::Phase::Ended;
        state.pointerPosition.reset();
    }
    if (!mayAim || !hasMoved) return;
    finger->moved = moved;  // also in the finger's last frame, so that no movement is lost
    const Vec2 fromStart = finger->position + moved - finger->start;
    const float reach = Screen::Size().x * kLongestReach;
    finger->position = finger->start + fromStart * std::min(1.0f, reach / std::max(fromStart.Length(), 1.0f));
    state.pointerPosition = finger->start;
}

}  // namespace

void Input::NextFrame() {
    InputState& state = *input;
    std::erase_if(state.touches, [](const Touch& touch) { return touch.Ended(); });
    for (Touch& touch : state.touches) {
        touch.phase = IsBlocked() ? Touch::Phase::Ended : Touch::Phase::Held;
        touch.moved = {};
    }
    // If an event has to wait for the next frame, all later events of the same finger wait, too.
    std::vector<FingerEvent> waiting;
    for (const FingerEvent& event : state.newEvents) {
        const bool isFingerWaiting = std::ranges::count(waiting, event.finger, &FingerEvent::finger) > 0;
        if (isFingerWaiting || !Apply(event)) waiting.push_back(event);
    }
    state.newEvents = std::move(waiting);
    MoveAimingFinger(state);

    state.pressedKeys = std::exchange(state.newKeys, {});
    state.text = std::exchange(state.newText, {});
    state.wheel = std::exchange(state.newWheel, {});
    if (!IsBlocked()) return;
    state.pressedKeys.clear();
    state.text.clear();
    state.wheel = {};
}

const std::vector<Touch>& Input::Touches() { return input->touches; }
void Input::SetOnWidget(int finger, bool isOnWidget) {
    if (Touch* touch = FindTouch(finger)) touch->isOnWidget = isOnWidget;
}

std::vector<Touch> Input::WorldTouches() {
    std::vector<Touch> touches = input->touches;
    std::erase_if(touches, [](const Touch& touch) { return touch.isOnWidget; });
    return touches;
}

bool Input::KeyPressed(std::string_view key) { return std::ranges::count(input->pressedKeys, key) > 0; }
bool Input::KeyHeld(std::string_view key) { return !IsBlocked() && input->heldKeys.contains(key); }
const std::string& Input::TypedText() { return input->text; }
Vec2 Input::Wheel() { return input->wheel; }
Vec2 Input::MousePosition() { return input->mousePosition; }
std::optional<Vec2> Input::LastPointerPosition() { return input->pointerPosition; }

Clicks Clicks::Last() { return input->clicks; }
void Clicks::NoteWidget(const void* widget) {
    const void* const before = std::exchange(input->lastClickedWidget, widget);
    if (before == widget) return;
    input->clicks.reachedWidgetAt = Time::ExactUnscaledNow();
    const bool isFirstOfSeries = !before;
    if (!isFirstOfSeries) input->clicks.areOnOneWidget = false;
}

void Input::Block(float seconds) {
    input->blockedUntil = std::max(input->blockedUntil, Time::ExactUnscaledNow() + seconds);
}
void Input::Unblock() { input->blockedUntil = 0; }
bool Input::IsBlocked() { return input->blockedUntil > Time::ExactUnscaledNow(); }

void Input::Press(int finger, Vec2 position) {
    input->pointerPosition = position;
    input->newEvents.push_back({FingerEvent::Kind::Press, finger, position});
}
void Input::Move(int finger, Vec2 position) {
    if (finger == kPointingMouse) input->mousePosition = position;
    input->pointerPosition = position;
    input->newEvents.push_back({FingerEvent::Kind::Move, finger, position});
}
void Input::Release(int finger) { input->newEvents.push_back({FingerEvent::Kind::Release, finger, {}}); }

void Input::PressKey(std::string_view key) {
    input->newKeys.emplace_back(key);
    input->heldKeys.emplace(key);
}
void Input::ReleaseKey(std::string_view key) {
    const auto held = input->heldKeys.find(key);
    if (held != input->heldKeys.end()) input->heldKeys.erase(held);
}
void Input::Type(std::string_view text) { input->newText += text; }
void Input::TurnWheel(Vec2 by) { input->newWheel += by; }

// ---- The mouse that aims

void MouseAim::SetPlace(std::optional<Vec2> place, bool isStill) {
    input->aimPlace = place;
    input->isAimStill = isStill;
}
const std::optional<Vec2>& MouseAim::Place() { return input->aimPlace; }
bool MouseAim::IsOn() { return input->isMouseCaught; }

void MouseAim::SetOn(bool isCaught) {
    if (input->isMouseCaught == isCaught) return;
    input->isMouseCaught = isCaught;
    Input::Release(kPointingMouse);
    for (const std::string_view button : {kLeftButton, Input::kRightMouseButton}) Input::ReleaseKey(button);
}
void MouseAim::Move(Vec2 by) { input->newAimMove += by; }

}  // namespace engine
