#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "engine/core/per_run.h"

namespace engine {

// What the game can know of its process and of the system.
struct Application {
    // Raised when the run ends in an orderly way: the window was closed, a script (script.h) has ended the
    // game, or a signal asked the process to end. No frame follows, so handlers must save at once what is not
    // to be lost. Then the settings store is flushed.
    static inline PerRun<Event<>> Ending;
    static inline PerRun<Event<>> LowMemory;  // phones raise it, but no desktop system does

    // The number of the last frame in which something was loading. Code that loads sets it to Time::Frame()
    // in each frame. This keeps the window at full speed, even if the player has done nothing for a while.
    static inline PerRun<std::int64_t> BusyFrame;

    // Always false, because the engine only runs on desktop systems.
    static bool IsPhone() { return false; }
    static std::string SystemLanguage();  // such as "de_DE" or "zh_TW"; empty when the system doesn't tell
    static bool IsNetworkReachable();     // whether any connection to other machines is up
    static std::int64_t FreeMemory();     // bytes that the process has got from the system, but doesn't use

    // ---- Tests set these in place of what the system tells.
    static inline PerRun<std::optional<bool>> pretendedReachability;
    static inline PerRun<std::optional<std::string>> pretendedLanguage;
};

}  // namespace engine
