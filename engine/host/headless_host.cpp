#include <chrono>

#include "engine/data/wall_clock.h"
#include "engine/host/host.h"
#include "engine/input/screen.h"
#include "engine/net/web_request.h"

namespace engine {

namespace {
constexpr std::chrono::duration<double> kStep(1.0 / 60), kPatience(10);
}

void HeadlessHost::Open(const HostOptions& options) {
    Screen::SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
    WallClock::Set(WallClock::UtcNow());  // from here on it goes with the game
}

// The game's clock stands still while an answer is on its way, so that a run doesn't depend on how fast the
// server is. When one takes too long, the clock goes on as fast as a real one: the game's own limits end it.
void HeadlessHost::WaitForAnswers() {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + (isPatient ? kPatience : kStep);
    while (WebRequests::IsAnyOpen() && Clock::now() < end && !WasStopped()) WebRequests::Update(0.01f);
    isPatient = !WebRequests::IsAnyOpen();
}

float HeadlessHost::PrepareFrame() {
    if (WebRequests::IsAnyOpen()) WaitForAnswers();
    WallClock::Advance(TimeSpan::FromSeconds(kStep.count()));
    return static_cast<float>(kStep.count());
}

}  // namespace engine
