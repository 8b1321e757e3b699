/*
 * Writes log lines as notifier components are enabled; each line goes through Notify and carries
 * the stamp of its session.
 */
#include "unused/debug/automation.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "engine/input/screen.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"

namespace Orvale {

DESCRIBE(PocoLoader)
DESCRIBE(AutomationNotifier, message)
DESCRIBE(ViewNotifier)
DESCRIBE(ButtonNotifier)

namespace {

engine::PerRun<std::int64_t> SessionTimeStamp;
}  // namespace

void AutomationLogger::Notify(std::string_view message) {
    if (*SessionTimeStamp == 0) {
        *SessionTimeStamp = engine::WallClock::Now().Ticks();
        // The stamp is already set, so this nested call skips the branch and logs its line ahead
        // of the first message.
        Notify("Automation Started");
    }
    engine::log::Info(engine::Format("[Auto][Session:{0}]{1}", *SessionTimeStamp, message));
}

void ButtonNotifier::OnEnable() {
    // The area read next is only right once pending layout is done.
    engine::Canvas::LayoutNow();
    const engine::Vec2 middle = Get<engine::Box>()->AreaOnScreen().Centre(), screen = engine::Screen::Size();
    // A middle at (480, 270) on a screen of 1920 by 1080 gives (0.25, 0.75), since y is turned
    // over.
    AutomationLogger::Notify(
        engine::Format("Button:{0}:({1:F2}, {2:F2})", message, middle.x / screen.x, 1 - middle.y / screen.y));
}

}  // namespace Orvale
