#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/core/per_run.h"

namespace engine {

// The link with which another program, such as a browser, has opened the game. A game on a desktop receives
// no such links: `atStart` stays empty, and `Opened` is never raised.
struct LaunchAddress {
    static inline PerRun<std::string> atStart;
    static inline PerRun<Event<const std::string&>> Opened;  // raised when a link comes while the game runs
};

}  // namespace engine
