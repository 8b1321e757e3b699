#pragma once

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

class FBDecode;

// ---- On GameDirector::Events()

struct OnUserDataChangeEvent {};  // screens draw themselves anew

struct StopSoundEvent {};  // the battle is paused: lasting sounds stop

// A switch of the sound is about to change; this is how they will be.
struct SoundChangeEvent {
    bool SoundBg = true, SoundEffect = true, Resume = false;
};

// A screen has changed the record, and wants it saved.
struct UserDataActionEvent {
    DataNetworkTransfer::UserData* UserData = nullptr;
};

struct OnHaveNewMailEvent {
    int NewInbox = 0;
};

// ---- On DSystem::Events()

struct OnLoadAndSynchonizeDataEvent {
    const Orvale::FBDecode* FBDecode = nullptr;
};
struct OnPrepareSaveDataEvent {};
struct OnSaveAndSynchonizeDataEvent {};

}  // namespace Orvale
