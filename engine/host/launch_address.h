#pragma once

#include <string>

#include "engine/core/event.h"
#include "engine/core/per_run.h"

namespace engine {

// The link by which another program has opened the game. The desktop's hosts are given none.
struct LaunchAddress {
    static inline PerRun<std::string> atStart;
    static inline PerRun<Event<const std::string&>> Opened;  // while it runs
};

}  // namespace engine
