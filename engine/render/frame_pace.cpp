#include "engine/render/frame_pace.h"

#include <algorithm>

namespace engine {
namespace {

constexpr double kMayBeLate = 0.1;    // of all frames
constexpr double kMayBeDelayed = 20;  // frames in a row, as when a fight begins
constexpr int kLongWaits = 30;        // in a row
constexpr int kMeasured = 10;         // of these, the last: the card has finished before they are measured
constexpr double kRoom = 0.1;         // rates are whole numbers

}  // namespace

void FramePace::SetHurry(bool hurries) {
    isInHurry = hurries;
    longer = 0;
    delay = 0;
}

int FramePace::Refreshes(int usual) const { return isInHurry ? std::min(1 + longer, usual) : usual; }

int FramePace::Interval(int refreshes) const {
    return longWaits < kLongWaits ? refreshes : std::min(1, refreshes);
}

bool FramePace::WaitsForCard() const { return longWaits < kLongWaits && longWaits >= kLongWaits - kMeasured; }

void FramePace::Note(double passed, double waited, int usual) {
    const int wanted = Refreshes(usual);
    if (longWaits < kLongWaits) longWaits = wanted > 1 && waited > wanted + kRoom ? longWaits + 1 : 0;
    if (wanted == usual) return;
    delay = std::max(0.0, delay + std::min(1.0, passed - wanted) - kMayBeLate);
    if (delay < kMayBeDelayed) return;
    ++longer;
    delay = 0;
}

}  // namespace engine
