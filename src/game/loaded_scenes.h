#pragma once

#include <string>

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

// The bundles of battle scenes that are in memory.
struct LoadedScenes {
    static inline engine::PerRun<engine::OrderedMap<std::string, bool>> cdnSceneInRam;
};

}  // namespace Orvale
