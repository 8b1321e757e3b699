#include "services/analytics/firebase_crashlytics.h"

#include "engine/services/analytics.h"
#include "services/analytics/firebase_manager.h"

namespace Orvale {

void FirebaseCrashlytics::Log(std::string_view breadcrumb) {
    engine::CrashReports::Current().Leave("bm3d: " + std::string(breadcrumb));
}

void FirebaseCrashlytics::SetCrashlyticCustomKey(const std::string& key, std::string value) {
    if (FirebaseManager::IsReady()) engine::CrashReports::Current().SetKey(key, std::move(value));
}

void FirebaseCrashlytics::LogStateChanged(GameState oldState, GameState newState) {
    SetCrashlyticCustomKey("gameCurState", engine::ToText(newState));
    SetCrashlyticCustomKey("gameOldState", engine::ToText(oldState));
}

void FirebaseCrashlytics::LogMissionCompleted(int battle, MissionType type) {
    SetCrashlyticCustomKey("battleInfoID", std::to_string(battle));
    SetCrashlyticCustomKey("missionType", engine::ToText(type));
}

}  // namespace Orvale
