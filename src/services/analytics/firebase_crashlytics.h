#pragma once

#include <string>

#include "engine/scene/component.h"
#include "terms/game_state.h"
#include "terms/mission_type.h"

namespace Orvale {

// Prepares what a crash report will say about the game: breadcrumbs, which are short texts about what
// happened last, and values by key, which describe the current state. As a component, it keeps two of these
// values up to date: the frames per second and the number of downloads.
class FirebaseCrashlytics : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Log(std::string_view breadcrumb);  // writes "bm3d: " (the game's short name) before it

    // Does nothing until FirebaseManager is ready.
    static void SetCrashlyticCustomKey(const std::string& key, std::string value);
    static void LogStateChanged(GameState oldState, GameState newState);
    static void LogMissionCompleted(int battle, MissionType type);  // after each battle, also a lost one

private:
    void OnFrame() override;

    int downloadingCount = -1;  // the number in the crash report; -1 before the first one
    float delta = 0;            // the smoothed length of a frame, in seconds
    float timer = 0;            // seconds until the frames per second are updated
};

}  // namespace Orvale
