#pragma once

namespace Orvale {

// Counts the backups. A copy in the cloud with a higher number was written by another device.
struct UserManagement {
    static constexpr const char* LocalVersionDataKey = "User_Data_Local_Version";

    static int GetLocalVersion();  // begins at 1
    static void IncreaseLocalVersion();
    static void SetLocalVersion(int version);
};

}  // namespace Orvale
