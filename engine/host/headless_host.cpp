#include "engine/data/wall_clock.h"
#include "engine/host/host.h"
#include "engine/input/screen.h"
#include "engine/net/web_request.h"

namespace engine {

namespace {
constexpr double kStep = 1.0 / 60, kPatience = 10;
}

void HeadlessHost::Open(const HostOptions& options) {
    Screen::SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
    WallClock::Set(WallClock::UtcNow());  // from here on it goes with the game
}

float HeadlessHost::PrepareFrame() {
    WebRequests::WaitForAnswers(kPatience, &HeadlessHost::WasStopped);
    WallClock::Advance(TimeSpan::FromSeconds(kStep));
    return static_cast<float>(kStep);
}

}  // namespace engine
