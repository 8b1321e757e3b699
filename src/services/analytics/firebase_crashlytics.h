#pragma once

#include <string>

#include "engine/scene/component.h"
#include "terms/game_state.h"
#include "terms/mission_type.h"

namespace Orvale {

// What a crash report says about the game: lines that it left, and keys that are current.
class FirebaseCrashlytics : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Log(std::string_view breadcrumb);  // "bm3d: " goes before it

    // Nothing before FirebaseManager is ready.
    static void SetCrashlyticCustomKey(const std::string& key, std::string value);
    static void LogStateChanged(GameState oldState, GameState newState);
    static void LogMissionCompleted(int battle, MissionType type);

private:
    void OnFrame() override;

    int downloadingCount = -1;  // as last told
    float delta = 0, timer = 0;
};

}  // namespace Orvale
