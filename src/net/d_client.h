#pragma once

#include <functional>

namespace Orvale {

// Sends a copy of the save to the game server, and loads the copy from there. The server keeps the copies by
// the players' ids at the games service, where players sign in. Without such an id nothing is sent or loaded,
// because all players without an id would share one copy. docs/server.md explains when copies are sent.
struct DClient {
    static constexpr int kDone = 1, kFailed = -3;
    using Ended = std::function<void(int code)>;  // called once, with one of these two codes

    // Replaces the whole save of this device with the copy. If this fails, the save stays as it is.
    static void LoadUserData(Ended onEnd);
    // Sends nothing if the game could not read the save of this device. The copy may then be the only good
    // one.
    static void SaveUserData(Ended onEnd);
};

}  // namespace Orvale
