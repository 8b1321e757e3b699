#include "services/analytics/firebase_manager.h"

#include <cstdlib>

#include "core/build_info.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/services/analytics.h"
#include "engine/text/ids.h"
#include "game/d_system.h"
#include "services/analytics/firebase_analytics.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/analytics/firebase_remote_config.h"

namespace Orvale {

DESCRIBE(FirebaseManager, remoteConfigController)

void FirebaseManager::OnCreate() {
    Instance = this;
    const char* const file = std::getenv("ORVALE_EVENTS");
    if (file && BuildInfo::AllowsCheats()) engine::Analytics::Current().journal = file;
}

void FirebaseManager::Init() {
    if (isReady) return;
    FirebaseCrashlytics::Log("Init Firebase");
    engine::Analytics::Current().Start(
        engine::EventReceiver::Analytics, {}, [self = engine::Ref(this)](const std::string& failure) {
            if (!self) return;
            if (failure.empty()) return self->OnAvailable();
            engine::log::Error("--> firebase: could not resolve all Firebase dependencies: " + failure);
        });
}

void FirebaseManager::OnAvailable() {
    constexpr float kPause = 1;  // seconds between the start of analytics and the remote config
    FirebaseAnalytics::SetPropertiesAll();
    engine::CrashReports::Current().SetUserId(engine::EndOfId(DSystem::instance()->GetUserId()));
    engine::Timer::AfterReal(
        kPause,
        [this] {
            remoteConfigController->Init();
            isReady = true;
            FirebaseCrashlytics::Log("Init Firebase status == Available");
        },
        /*owner=*/this);
}

}  // namespace Orvale
