#include "engine/render/frame_pace.h"

#include <algorithm>

namespace engine {
namespace {

constexpr double kAcceptedLateness = 0.1;  // refreshes a frame: every tenth frame may be late by one
constexpr double kAcceptedDelay = 20;      // refreshes; when a fight begins, many frames in a row may be late
// After so many long waits in a row, the driver is taken for one that counts the refreshes of another screen.
// Before the last of these waits are measured, the graphics card must have finished.
constexpr int kLongWaits = 30, kMeasuredWithoutCard = 10;
constexpr double kTolerance = 0.1;  // refreshes; the refresh rate is only known as a whole number

}  // namespace

void FramePace::SetHurry(bool hurries) {
    isInHurry = hurries;
    extraRefreshes = 0;
    delay = 0;
}

int FramePace::Refreshes(int usual) const { return isInHurry ? std::min(1 + extraRefreshes, usual) : usual; }

int FramePace::Interval(int refreshes) const {
    return longWaits < kLongWaits ? refreshes : std::min(1, refreshes);
}

bool FramePace::WaitsForCard() const {
    return longWaits < kLongWaits && longWaits >= kLongWaits - kMeasuredWithoutCard;
}

void FramePace::Note(double sinceLast, double waited, int usual) {
    const int wanted = Refreshes(usual);
    const bool isLongWait = wanted > 1 && waited > wanted + kTolerance;
    if (longWaits < kLongWaits) longWaits = isLongWait ? longWaits + 1 : 0;
    // Without a hurry, or if frames are already shown for as long as usual, nothing more can be changed.
    if (wanted == usual) return;
    const double lateness = std::min(1.0, sinceLast - wanted);  // a single long pause counts only 1
    delay = std::max(0.0, delay + lateness - kAcceptedLateness);
    if (delay < kAcceptedDelay) return;
    ++extraRefreshes;
    delay = 0;
}

}  // namespace engine
