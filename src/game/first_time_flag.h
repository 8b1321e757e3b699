#pragma once

#include <optional>

#include "engine/core/per_run.h"

namespace Orvale {

// "This has not been shown yet": a key of the settings store that holds 1 until it has.
//
//     static inline FirstTimeFlag FirstShow{"first_time_unlock_quest"};
class FirstTimeFlag {
public:
    // `missing` answers, once in a run, for a key that is not there; without it that means yes.
    explicit FirstTimeFlag(const char* key, bool (*missing)() = nullptr) : key(key), missing(missing) {}

    bool Get();
    void Set(bool isFirst);  // on the disk at once
    void SetForThisRun(bool isFirst) { *cached = isFirst; }

private:
    const char* key;
    bool (*missing)();
    engine::PerRun<std::optional<bool>> cached;
};

}  // namespace Orvale
