#pragma once

#include <functional>

namespace Orvale {

// Keeps the save record on the game's server, under the player's id at the games service. Without an id there
// is no copy: all who have none would share it.
struct DClient {
    static constexpr int kDone = 1, kFailed = -3;
    using Ended = std::function<void(int code)>;

    // The player's copy takes the place of the record, in memory and in the store, whole or not at all.
    static void LoadUserData(Ended onEnd);
    // Nothing when the save of this device could not be read: it would replace a sound copy.
    static void SaveUserData(Ended onEnd);
};

}  // namespace Orvale
