#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/routine.h"
#include "net/inbox_records.h"

namespace Orvale {

// The cloud functions for players.
struct DFB_UserConnector {
    static constexpr const char* kRegisteredIdKey = "fbcreateuser";  // the last id that they have taken

    static void RegisterNewUser(const std::string& outsideId, const std::string& localUserId,
                                std::function<void()> onSuccess = {});
};

// The cloud functions for mails. A failure is an empty answer.
struct DFB_InboxConnector {
    static engine::Routine<std::vector<DataObject::DbInboxData>> GetInbox(std::string userID, int start,
                                                                          int limit);
    static engine::Routine<bool> GetInboxCount(std::string userID);
    // Registers a player that they don't know, once a run.
    static engine::Routine<bool> UpdateInboxMailGroup(std::string userID);

    // Ids of mails, joined by commas. `onDone` hears only that it has worked.
    static void Readed(const std::string& userID, const std::string& ids, std::function<void()> onDone = {});
    static void Collected(const std::string& userID, const std::string& ids,
                          std::function<void()> onDone = {});
};

}  // namespace Orvale
