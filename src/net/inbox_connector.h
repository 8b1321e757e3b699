#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/routine.h"
#include "net/inbox_records.h"

namespace Orvale {

// The mails from the developers are kept by cloud functions (see DDatabaseServer). These two structs send the
// requests to them.

// Makes a player known to the cloud functions. Only then can he get mails.
struct DFB_UserConnector {
    // The settings store keeps the last id that was registered, so that each id is registered only once.
    static constexpr const char* kRegisteredIdKey = "fbcreateuser";

    // `outsideId` is the player's id at the cloud functions, and `localUserId` his id in this install.
    static void RegisterNewUser(const std::string& outsideId, const std::string& localUserId,
                                std::function<void()> onSuccess = {});
};

// Reads the player's mails, and reports what he has done with them.
struct DFB_InboxConnector {
    // Gives up to `limit` mails, from number `start` on. The result is empty if the request fails.
    static engine::Routine<std::vector<DataObject::DbInboxData>> GetInbox(std::string userID, int start,
                                                                          int limit);
    // In spite of its name, only says whether the server has answered with a count.
    static engine::Routine<bool> GetInboxCount(std::string userID);
    // Lets the server put mails for groups of players into this player's inbox. False if the request fails.
    // Registers a player whom the server doesn't know, but only once until the game closes.
    static engine::Routine<bool> UpdateInboxMailGroup(std::string userID);

    // These two report which mails the player has read, and whose rewards he has claimed. `ids` are the ids
    // of the mails with commas between them. `onDone` is not called if the request fails.
    static void Readed(const std::string& userID, const std::string& ids, std::function<void()> onDone = {});
    static void Collected(const std::string& userID, const std::string& ids,
                          std::function<void()> onDone = {});
};

}  // namespace Orvale
