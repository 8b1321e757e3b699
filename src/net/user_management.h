#pragma once

namespace Orvale {

// Counts the backups of this device.
struct UserManagement {
    static constexpr const char* LocalVersionDataKey = "User_Data_Local_Version";

    static int GetLocalVersion();  // begins at 1
    static void IncreaseLocalVersion();
};

}  // namespace Orvale
