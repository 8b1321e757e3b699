#include "ui/screens/hud/view_switch.h"

#include <optional>

namespace Orvale {

float ViewSwitch::NextStopToTheLeft(float yaw, std::span<const int> stops) {
    constexpr int kLeastTurn = 15;
    int limit = static_cast<int>(yaw) - kLeastTurn;  // the stop has to be left of this yaw
    if (limit <= 0) limit += 360;
    std::optional<int> best;
    for (const int stop : stops)
        if (stop < limit && (!best || stop > *best)) best = stop;
    return static_cast<float>(best.value_or(stops.front()));
}

float ViewSwitch::OtherSide(float yaw, float left, float middle, float right) {
    // If the sides lie around north, for example at 300 and 420, a yaw of 10 has to be compared as 370.
    const bool isBeforeRight = right >= 360 && yaw < right - 360;
    const bool isPastNorth = left < 360 && right > 360 && yaw < 180;
    const float comparableYaw = isBeforeRight || isPastNorth ? yaw + 360 : yaw;
    if (comparableYaw > middle) return left;
    if (comparableYaw < middle) return right;
    return yaw;
}

}  // namespace Orvale
