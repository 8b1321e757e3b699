#pragma once

#include <functional>
#include <optional>

#include "engine/input/input.h"

namespace Orvale {

// A stick without a picture: the player turns a finger in circles on the half of the screen that he controls
// with, and the gun learns where it points and which way round it goes. The middle of the circle follows the
// finger.
class TouchHandler {
public:
    // How far the finger is from the middle, in pixels, and whether it goes counter-clockwise.
    using AnalogPressHandler = std::function<void(engine::Vec2 drag, bool counterClockwise)>;

    explicit TouchHandler(AnalogPressHandler handler);
    void HandleInput();                               // once a frame
    static bool IsOnControlHalf(engine::Vec2 point);  // where he turns the view

private:
    bool FollowFinger();

    AnalogPressHandler handler;
    float dotsPerCentimetre;

    static constexpr int kNoFinger = -1;
    int finger = kNoFinger;
    engine::Vec2 middle, fingerAt;
    std::optional<engine::Vec2> last;  // where the finger was when the handler last heard of it
};

}  // namespace Orvale
