#include "ui/screens/hud/view_switch.h"

#include <optional>

namespace Orvale {

float ViewSwitch::NextStopToTheLeft(float yaw, std::span<const int> stops) {
    int limit = static_cast<int>(yaw) - 15;
    if (limit <= 0) limit += 360;
    std::optional<int> best;
    for (const int stop : stops)
        if (stop < limit && (!best || stop > *best)) best = stop;
    return static_cast<float>(best.value_or(stops.front()));
}

float ViewSwitch::OtherSide(float yaw, float left, float middle, float right) {
    // Where the sides reach beyond 360, a yaw that has begun anew counts on from there.
    const bool isBeforeRight = right >= 360 && yaw < right - 360;
    const bool isPastNorth = left < 360 && right > 360 && yaw < 180;
    const float onTheirScale = isBeforeRight || isPastNorth ? yaw + 360 : yaw;
    return onTheirScale > middle ? left : onTheirScale < middle ? right : yaw;
}

}  // namespace Orvale
