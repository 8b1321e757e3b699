#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// The offer to come back to life. No battle makes it yet.
class ReviveUI {
public:
    static inline engine::PerRun<bool> isNeedPauseZB;  // enemies stand while it shows
};

}  // namespace Orvale
