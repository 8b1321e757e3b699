#pragma once

#include <optional>

#include "engine/core/per_run.h"

namespace Orvale {

// Remembers whether something has already been shown to the player, such as an introduction. The flag is true
// until Set(false). It is stored in the settings store, as 1 or 0.
//
//     static inline FirstTimeFlag FirstShow{"first_time_unlock_quest"};
class FirstTimeFlag {
public:
    // If the key is not stored yet, `missing` says once in a run what the flag is. Without `missing` it is
    // true.
    explicit FirstTimeFlag(const char* key, bool (*missing)() = nullptr) : key(key), missing(missing) {}

    bool Get();
    void Set(bool isFirst);                                  // writes to the disk at once
    void SetForThisRun(bool isFirst) { *cached = isFirst; }  // stores nothing

private:
    const char* key;
    bool (*missing)();
    engine::PerRun<std::optional<bool>> cached;
};

}  // namespace Orvale
