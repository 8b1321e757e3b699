#pragma once

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

class FBDecode;

// ---- On GameDirector::Events()

struct OnUserDataChangeEvent {};  // the player's record has changed, so screens draw themselves again

struct StopSoundEvent {};  // the battle is paused, so lasting sounds stop

// Posted just before the player's switch for music or effects changes, and when a paused battle goes on.
struct SoundChangeEvent {
    bool SoundBg = true, SoundEffect = true;  // whether music and effects are on from now on
    bool Resume = false;                      // a paused battle goes on
};

// A screen has changed the player's record and asks to save it.
struct UserDataActionEvent {
    DataNetworkTransfer::UserData* UserData = nullptr;
};

// Nothing posts this event.
struct OnHaveNewMailEvent {
    int NewInbox = 0;
};

// ---- On DSystem::Events(). Only code in src/unused/ posts these.

struct OnLoadAndSynchonizeDataEvent {
    const Orvale::FBDecode* FBDecode = nullptr;
};
struct OnPrepareSaveDataEvent {};
struct OnSaveAndSynchonizeDataEvent {};

}  // namespace Orvale
