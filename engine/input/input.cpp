#include "engine/input/input.h"

#include <algorithm>
#include <set>

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/clicks.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"

// The host reports what happens at any time; the game sees one change for each finger and frame. A tap that
// began and ended between two frames is a press in the first and a release in the second.
namespace engine {

namespace {

struct FingerEvent {
    enum class Kind { Press, Move, Release };
    Kind kind;
    int finger;
    Vec2 position;
};

struct InputState {
    std::vector<FingerEvent> events;  // not seen by the game yet
    std::vector<Touch> touches;
    std::vector<std::string> newKeys, pressedKeys;
    std::set<std::string, std::less<>> heldKeys;
    std::string newText, text;
    Vec2 newWheel, wheel, mouse;
    std::optional<Vec2> pointer, aim;
    bool isAiming = false, isAimStill = false;
    Vec2 newAimed;
    double lastAimed = 0, blockedUntil = 0;
    Clicks clicks;
    const void* clicked = nullptr;
    Vec2 lastPress;
    double lastPressed = 0;
};

PerRun<InputState> input;

Touch* FindTouch(int finger) {
    const auto touch = std::ranges::find(input->touches, finger, &Touch::finger);
    return touch == input->touches.end() ? nullptr : &*touch;
}

void NotePress(Vec2 place) {
    constexpr double kPause = 1;
    constexpr float kNear = 0.05f;  // of the screen's height: less than lies between two buttons
    const double now = Time::ExactUnscaledNow();
    const bool goesOn =
        now < input->lastPressed + kPause && (place - input->lastPress).Length() < kNear * Screen::Size().y;
    if (!goesOn) input->clicks = {.began = now}, input->clicked = nullptr;
    input->lastPress = place;
    input->lastPressed = now;
}

// False for an event that has to wait for the next frame.
bool Apply(const FingerEvent& event) {
    using Kind = FingerEvent::Kind;
    Touch* touch = FindTouch(event.finger);
    if (event.kind == Kind::Press) {
        if (touch) return !touch->Ended();  // a second press without a release says nothing new
        NotePress(event.position);
        if (!Input::IsBlocked())
            input->touches.push_back({event.finger, Touch::Phase::Began, event.position, event.position});
        return true;
    }
    if (!touch) return true;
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

// `moved` is the mouse's whole way. The finger itself stays within reach of where it began, so that it never
// leaves the part of the screen with which the game aims.
void MoveAimingFinger(InputState& state) {
    constexpr float kWayOfMouse = 0.3f, kReach = 0.24f, kRests = 0.25f;  // pixels; of the screen; seconds
    const Vec2 moved = std::exchange(state.newAimed, {}) * kWayOfMouse;
    const bool mayAim = state.isAiming && state.aim && !state.isAimStill && !Input::IsBlocked();
    const bool hasMoved = !(moved == Vec2{});
    const double now = Time::ExactUnscaledNow();
    if (hasMoved) state.lastAimed = now;
    Touch* finger = FindTouch(MouseAim::kFinger);
    if (!finger && mayAim && hasMoved)
        finger = &state.touches.emplace_back(
            Touch{MouseAim::kFinger, Touch::Phase::Began, *state.aim, *state.aim});
    if (!finger) return;
    if (!mayAim || finger->start != *state.aim || now > state.lastAimed + kRests) {
        finger->phase = Touch::Phase::Ended;
        state.pointer.reset();
    }
    if (!mayAim || !hasMoved) return;
    finger->moved = moved;
    const Vec2 way = finger->position + moved - finger->start;
    const float longest = Screen::Size().x * kReach;
    finger->position = finger->start + way * std::min(1.0f, longest / std::max(way.Length(), 1.0f));
    state.pointer = finger->start;
}

}  // namespace

void Input::NextFrame() {
    InputState& state = *input;
    std::erase_if(state.touches, [](const Touch& touch) { return touch.Ended(); });
    for (Touch& touch : state.touches) {
        touch.phase = IsBlocked() ? Touch::Phase::Ended : Touch::Phase::Held;
        touch.moved = {};
    }
    // Once an event of a finger waits, all later ones of this finger do.
    std::vector<FingerEvent> waiting;
    for (const FingerEvent& event : state.events)
        if (std::ranges::count(waiting, event.finger, &FingerEvent::finger) || !Apply(event))
            waiting.push_back(event);
    state.events = std::move(waiting);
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
Vec2 Input::MousePosition() { return input->mouse; }
std::optional<Vec2> Input::LastPointerPosition() { return input->pointer; }

Clicks Clicks::Last() { return input->clicks; }
void Clicks::NoteWidget(const void* widget) {
    const void* before = std::exchange(input->clicked, widget);
    if (before == widget) return;
    input->clicks.reachedWidgetAt = Time::ExactUnscaledNow();
    if (before) input->clicks.areOnOneWidget = false;
}

void Input::Block(float seconds) {
    input->blockedUntil = std::max(input->blockedUntil, Time::ExactUnscaledNow() + seconds);
}
void Input::Unblock() { input->blockedUntil = 0; }
bool Input::IsBlocked() { return input->blockedUntil > Time::ExactUnscaledNow(); }

void Input::Press(int finger, Vec2 position) {
    input->pointer = position;
    input->events.push_back({FingerEvent::Kind::Press, finger, position});
}
void Input::Move(int finger, Vec2 position) {
    if (finger == 0) input->mouse = position;
    input->pointer = position;
    input->events.push_back({FingerEvent::Kind::Move, finger, position});
}
void Input::Release(int finger) { input->events.push_back({FingerEvent::Kind::Release, finger, {}}); }

void Input::PressKey(std::string_view key) {
    input->newKeys.emplace_back(key);
    input->heldKeys.emplace(key);
}
void Input::ReleaseKey(std::string_view key) {
    if (const auto held = input->heldKeys.find(key); held != input->heldKeys.end())
        input->heldKeys.erase(held);
}
void Input::Type(std::string_view text) { input->newText += text; }
void Input::TurnWheel(Vec2 by) { input->newWheel += by; }

// ---- The mouse that aims

void MouseAim::SetPlace(std::optional<Vec2> place, bool isStill) {
    input->aim = place;
    input->isAimStill = isStill;
}
const std::optional<Vec2>& MouseAim::Place() { return input->aim; }
bool MouseAim::IsOn() { return input->isAiming; }

void MouseAim::SetOn(bool isHeld) {
    if (std::exchange(input->isAiming, isHeld) == isHeld) return;
    Input::Release(0);
    for (const std::string_view button : {kLeftButton, Input::kRightMouseButton}) Input::ReleaseKey(button);
}
void MouseAim::Move(Vec2 by) { input->newAimed += by; }

}  // namespace engine
