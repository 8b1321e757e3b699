#pragma once

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

class FBDecode;

// ---- On GameDirector::Events()

struct OnUserDataChangeEvent {};  // screens draw themselves anew

// A screen has changed the record, and wants it saved.
struct UserDataActionEvent {
    DataNetworkTransfer::UserData* UserData = nullptr;
};

struct OnHaveNewMailEvent {
    int NewInbox = 0;
};

// ---- On DSystem::Events()

struct OnLoadAndSynchonizeDataEvent {
    Orvale::FBDecode* FBDecode = nullptr;
};
struct OnPrepareSaveDataEvent {};
struct OnSaveAndSynchonizeDataEvent {};

}  // namespace Orvale
