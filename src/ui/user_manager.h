#pragma once

#include "game/events/user_data_events.h"

namespace Orvale {

// The screens' handle on the save record. When one of them has changed it, this saves and tells the others.
class UserManager {
public:
    UserManager();
    UserManager(const UserManager&) = delete;
    ~UserManager();

    DataNetworkTransfer::UserData& UserData() const;
    static bool LoadLocalUserData();

private:
    void Dispatch(const UserDataActionEvent&);
};

}  // namespace Orvale
