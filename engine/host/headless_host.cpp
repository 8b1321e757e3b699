#include "engine/data/wall_clock.h"
#include "engine/host/host.h"
#include "engine/input/screen.h"
#include "engine/net/web_request.h"

namespace engine {

namespace {
constexpr double kStep = 1.0 / 60;            // seconds of a frame
constexpr double kLongestWaitForAnswer = 10;  // seconds; see WebRequests::WaitForAnswers
}  // namespace

void HeadlessHost::Open(const HostOptions& options) {
    Screen::SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
    WallClock::Set(WallClock::UtcNow());  // from now on the clock only moves with the frames
}

float HeadlessHost::PrepareFrame() {
    // The clock stands still until servers have answered, so that a run doesn't depend on their speed.
    WebRequests::WaitForAnswers(kLongestWaitForAnswer, &HeadlessHost::WasStopped);
    WallClock::Advance(TimeSpan::FromSeconds(kStep));
    return static_cast<float>(kStep);
}

}  // namespace engine
