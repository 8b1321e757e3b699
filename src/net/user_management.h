#pragma once

#include <string>

namespace Orvale {

// Remembers what this device knows about the copies of the save in the cloud. CloudSave uses this to find out
// whether another device has sent a newer copy.
struct UserManagement {
    static constexpr const char* LocalVersionDataKey = "User_Data_Local_Version";

    // The number of the last copy that this device has sent. Each new copy gets a higher number.
    static int GetLocalVersion();  // 1 if this device has never sent a copy
    static void IncreaseLocalVersion();
    static void SetLocalVersion(int version);

    // The number is not enough, because two devices may have counted to the same number. So each copy also
    // has a mark that no other copy has. These functions keep the mark of the last copy from another device
    // that the player has loaded or refused. The mark is empty if there was no such copy.
    static std::string GetKnownCopy();
    static void SetKnownCopy(const std::string& mark);
};

}  // namespace Orvale
