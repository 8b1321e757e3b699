#pragma once

#include <array>
#include <optional>
#include <vector>

namespace engine {

// What a frame cost, in milliseconds, without the wait for the screen.
struct FrameTime {
    double processor = 0;
    std::optional<double> graphics;  // the chip tells it a few frames late
};

// Measures the frames of a window, from the first time that somebody asks.
class FrameTimes {
public:
    static constexpr std::size_t kKept = 15;
    static const std::vector<FrameTime>& Latest();  // the newest first; none without a window

    // ---- For the host and the display
    static void BeginFrame();
    void Measure(void (*draw)());

private:
    std::array<unsigned, 4> queries{};  // used in turn; they go with their context
    std::size_t framesMeasured = 0;
};

}  // namespace engine
