#pragma once

#include <functional>

namespace Orvale {

// The player's backup on the game's server. There is no such server yet.
class DClient {
public:
    // Replaces the save record with the backup under its `ggid`, and tells whether there was one.
    static void LoadUserData(const std::function<void(bool isRestored)>& onEnd) { onEnd(false); }
};

}  // namespace Orvale
