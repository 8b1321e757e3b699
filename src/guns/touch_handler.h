#pragma once

#include <functional>
#include <optional>

#include "engine/input/input.h"

namespace Orvale {

// An invisible stick for the gun that the player spins (SmokeHorizonGun). He moves a finger in circles on the
// half of the screen with which he turns the view. The gun is told where the finger is, and which way round
// it goes. The middle of the circle follows the finger, so the player can draw his circles anywhere on that
// half.
class TouchHandler {
public:
    // `drag` leads from the middle of the circle to the finger, in pixels.
    using AnalogPressHandler = std::function<void(engine::Vec2 drag, bool counterClockwise)>;

    explicit TouchHandler(AnalogPressHandler handler);
    void HandleInput();  // to be called once a frame
    // Whether `point` is on the half of the screen with which the player turns the view.
    static bool IsOnControlHalf(engine::Vec2 point);

private:
    // Updates `fingerAt`. Returns false while no finger is down, and in the frame in which one comes down.
    bool FollowFinger();

    AnalogPressHandler handler;
    float dotsPerCentimetre;

    static constexpr int kNoFinger = -1;
    int finger = kNoFinger;
    engine::Vec2 middle, fingerAt;     // the places of the circle's middle and of the finger, in pixels
    std::optional<engine::Vec2> last;  // where the finger was when the handler last heard of it
};

}  // namespace Orvale
