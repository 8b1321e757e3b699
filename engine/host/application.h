#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "engine/core/per_run.h"

namespace engine {

// What a game can know of the program that runs it.
struct Application {
    // The run ends in good order: the window was closed, a script said `quit`, or a signal came. No frame
    // follows, so handlers keep what has to last at once. The settings store is flushed after them.
    static inline PerRun<Event<>> Ending;
    static inline PerRun<Event<>> LowMemory;  // never on a desktop

    // The last frame in which a load went on. Its frames come in full pace, also when nobody looks.
    static inline PerRun<std::int64_t> BusyFrame;

    static bool IsPhone() { return false; }
    static std::string SystemLanguage();  // as in "de_DE" or "zh_TW"; empty when the system doesn't tell
    static bool IsNetworkReachable();     // some connection beyond this machine is up
    static std::int64_t FreeMemory();     // bytes that the program holds and does not use

    static inline PerRun<std::optional<bool>> pretendedReachability;  // for tests
    static inline PerRun<std::optional<std::string>> pretendedLanguage;
};

}  // namespace engine
