#pragma once

#include <string>

namespace Orvale {

// Counts the backups. A copy in the cloud with a higher number was written by another device.
struct UserManagement {
    static constexpr const char* LocalVersionDataKey = "User_Data_Local_Version";

    static int GetLocalVersion();  // begins at 1
    static void IncreaseLocalVersion();
    static void SetLocalVersion(int version);

    // Two devices may have counted to the same number. So this marks which copy of another device the player
    // has taken or refused last.
    static std::string GetKnownCopy();
    static void SetKnownCopy(const std::string& mark);
};

}  // namespace Orvale
