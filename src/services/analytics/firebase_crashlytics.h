#pragma once

#include <string>

#include "terms/game_state.h"
#include "terms/mission_type.h"

namespace Orvale {

// What a crash report says about the game.
class FirebaseCrashlytics {
public:
    static void Log(std::string_view breadcrumb);  // "bm3d: " goes before it
    static void SetCrashlyticCustomKey(const std::string& key, std::string value);
    static void LogStateChanged(GameState oldState, GameState newState);
    static void LogMissionCompleted(int battle, MissionType type);
};

}  // namespace Orvale
