#include "engine/data/files.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/host/host.h"
#include "engine/input/screen.h"

namespace engine {

HeadlessHost::HeadlessHost() = default;
HeadlessHost::~HeadlessHost() = default;

void HeadlessHost::Open(const HostOptions& options) {
    Screen::SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
    WallClock::Set(WallClock::UtcNow());  // from here on it goes with the game
    if (!options.data.empty()) return;
    data = std::make_unique<TemporaryFolder>();
    UserFiles::SetFolder(data->Path());
}

float HeadlessHost::PrepareFrame() {
    constexpr double kStep = 1.0 / 60;
    WallClock::Advance(TimeSpan::FromSeconds(kStep));
    return static_cast<float>(kStep);
}

FrameDrawer& HeadlessHost::Drawer() {
    if (!drawer) {
        const Vec2 size = Screen::Size();
        window = Window::Hidden(ToInt(size.x), ToInt(size.y));
        drawer = std::make_unique<FrameDrawer>();
    }
    return *drawer;
}

}  // namespace engine
