#pragma once

#include <array>
#include <optional>
#include <vector>

namespace engine {

// How long a frame took, in milliseconds, without the wait for the screen.
struct FrameTime {
    double processor = 0;
    // The graphics chip answers a few frames late. So this is the time of an earlier frame, or absent.
    std::optional<double> graphics;
};

// Measures the frames of a window. To save time, nothing is measured before the first call of Latest.
class FrameTimes {
public:
    static constexpr std::size_t kKept = 15;        // frames in Latest
    static const std::vector<FrameTime>& Latest();  // the newest first; empty without a window

    // ---- Only the window's host and Display call these
    static void BeginFrame();      // a frame's time counts from here
    void Measure(void (*draw)());  // draws the frame, and notes its time up to here

private:
    // Questions to the graphics chip, used in turn because answers come late. Their graphics context
    // deletes them when it ends.
    std::array<unsigned, 4> queries{};
    std::size_t framesMeasured = 0;
};

}  // namespace engine
