#pragma once

#include <string>

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

// The downloaded scenes that are in memory, by the names of their bundles. The value is always true.
struct LoadedScenes {
    static inline engine::PerRun<engine::OrderedMap<std::string, bool>> cdnSceneInRam;
};

}  // namespace Orvale
