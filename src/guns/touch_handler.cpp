#include "guns/touch_handler.h"

#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

using engine::Vec2;

namespace {

constexpr float kUsualDotsPerInch = 72;  // for a display that does not tell its own
constexpr float kCentimetresPerInch = 2.54f;
constexpr float kDeadZone = 0.2f;  // centimetres from the middle; a finger closer than that does nothing
constexpr float kLeash = 0.3f;  // centimetres from the middle; a finger further away pulls the middle along

}  // namespace

TouchHandler::TouchHandler(AnalogPressHandler handler) : handler(std::move(handler)) {
    const float dotsPerInch = engine::Display::DotsPerInch();
    dotsPerCentimetre = (dotsPerInch > 0 ? dotsPerInch : kUsualDotsPerInch) / kCentimetresPerInch;
}

bool TouchHandler::IsOnControlHalf(Vec2 point) {
    const float middle = engine::Screen::Size().x / 2;
    return GameHub::instance()->userData->isControlRightHand ? point.x > middle : point.x < middle;
}

void TouchHandler::HandleInput() {
    if (!FollowFinger()) {
        last.reset();
        return;
    }
    if (!last) last = fingerAt;
    const Vec2 drag = fingerAt - middle;
    const float distance = drag.Length() / dotsPerCentimetre;
    if (distance < kDeadZone) return;
    if (distance > kLeash) middle = fingerAt - drag * (kLeash / distance);
    if (!handler) return;
    const Vec2 before = *last - middle, after = fingerAt - middle;
    // The sign of the cross product tells which way round the finger has moved.
    const bool counterClockwise = before.x * after.y - before.y * after.x > 0;
    last = fingerAt;
    handler(drag, counterClockwise);
}

bool TouchHandler::FollowFinger() {
    if (engine::Input::Touches().empty()) finger = kNoFinger;
    for (const engine::Touch& touch : engine::Input::Touches()) {
        if (!IsOnControlHalf(touch.position)) continue;
        if (touch.Began()) {
            finger = touch.finger;
            middle = touch.position;
            fingerAt = touch.position;
        } else if (touch.finger == finger && !touch.Ended()) {
            fingerAt = touch.position;
            return true;
        }
    }
    return false;
}

}  // namespace Orvale
