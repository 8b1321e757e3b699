#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/per_run.h"

namespace Orvale {

// Fetches all content at the player's wish. Nothing starts it yet.
class DownloadAllController {
public:
    static inline engine::PerRun<bool> IsDownloading;

    // What is left to fetch; none until it has been counted.
    using Bundles = std::optional<std::vector<std::string>>;
    static inline engine::PerRun<Bundles> bundlesLite, bundlesAll;
    static void ClearCache() { *bundlesLite = *bundlesAll = std::nullopt; }
};

}  // namespace Orvale
