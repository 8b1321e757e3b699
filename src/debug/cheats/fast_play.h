#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The developers' console.
class FastPlay {
public:
    static inline engine::PerRun<bool> localConfig;  // tables come from the built-in assets, not from bundles
};

}  // namespace Orvale
