#include "services/analytics/firebase_crashlytics.h"

#include "engine/core/time.h"
#include "engine/services/analytics.h"
#include "engine/text/format.h"
#include "engine/text/ids.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "services/analytics/firebase_manager.h"

namespace Orvale {

DESCRIBE(FirebaseCrashlytics)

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
    SetCrashlyticCustomKey("ggid", engine::EndOfId(GameHub::instance()->userData->ggid));
}

void FirebaseCrashlytics::OnFrame() {
    constexpr float kPeriod = 5;         // seconds
    constexpr float kSmoothing = 0.05f;  // the share of the newest frame in `delta`
    if (!FirebaseManager::IsReady()) return;
    const float frame = engine::Time::UnscaledDelta();
    delta += (frame - delta) * kSmoothing;
    timer -= frame;
    if (timer <= 0) {
        timer = kPeriod;
        SetCrashlyticCustomKey("fps", engine::ToText(1 / delta));
    }
    const int downloads = DownloadManager::Instance()->ProcessingCount();
    if (downloads == downloadingCount) return;
    downloadingCount = downloads;
    SetCrashlyticCustomKey("downloading", std::to_string(downloads));
}

}  // namespace Orvale
