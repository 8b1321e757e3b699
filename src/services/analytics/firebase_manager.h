#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// Starts analytics, crash reports and the remote values. The local ones are ready at once.
class FirebaseManager {
public:
    // ORVALE_EVENTS=FILE writes each event down as it happens, in builds that are not live.
    static void Init();
    static bool IsReady() { return *isReady; }

private:
    static inline engine::PerRun<bool> isReady;
};

}  // namespace Orvale
