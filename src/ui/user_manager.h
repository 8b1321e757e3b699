#pragma once

#include "game/events/user_data_events.h"

namespace Orvale {

// Through this class, screens reach the player's saved data. A screen that has changed the data posts a
// UserDataActionEvent. This class then saves the game, and makes all screens redraw themselves.
class UserManager {
public:
    UserManager();
    UserManager(const UserManager&) = delete;
    ~UserManager();

    DataNetworkTransfer::UserData& UserData() const;
    static bool LoadLocalUserData();  // false if the saved game can't be read

private:
    void Dispatch(const UserDataActionEvent&);  // saves the game, and lets the screens redraw themselves
};

}  // namespace Orvale
