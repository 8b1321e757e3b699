#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// Fetches all content at the player's wish. Nothing starts it yet.
class DownloadAllController {
public:
    static inline engine::PerRun<bool> IsDownloading;
};

}  // namespace Orvale
