#pragma once

#include <string>
#include <vector>

namespace Orvale {

// Unlocks the tower on the world map. There is no tower yet, so it needs no bundles.
class TowerModeFlow {
public:
    static std::vector<std::string> GetMainBundleToDownload() { return {}; }
};

}  // namespace Orvale
