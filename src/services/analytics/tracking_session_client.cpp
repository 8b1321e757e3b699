#include "services/analytics/tracking_session_client.h"

#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(TrackingSessionClient)

namespace {

constexpr int secIn30Minute = 1800;

int curTime() { return static_cast<int>(engine::WallClock::UtcNow().ToUnixSeconds()); }

// The next save would keep them as well, but not every session reaches one.
void Note(const char* key, int& field, int value) {
    field = value;
    engine::SettingsStore::SetInt(key, value);
}

}  // namespace

void TrackingSessionClient::OnSceneStart() {
    Note("session_TimeStart", DSystem::instance()->userData->session_TimeStart, curTime());
    NoteOff();
    CheckTimeOn();
    engine::Application::Ending->Add(this, &TrackingSessionClient::NoteOff);
}

void TrackingSessionClient::OnPause(bool paused) { paused ? NoteOff() : CheckTimeOn(); }

void TrackingSessionClient::NoteOff() {
    Note("session_TimeLastOff", DSystem::instance()->userData->session_TimeLastOff, curTime());
}

void TrackingSessionClient::CheckTimeOn() {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    const int now = curTime(), away = now - user.session_TimeLastOff;
    const int played = user.session_TimeLastOff - user.session_TimeStart;
    engine::log::Info(engine::Format("CheckTimeOn durationSession {0}", played));
    if (played < 0) return NoteOff();  // the clock was set back
    if (away <= secIn30Minute) return;
    game.sessionTimeCount = 0;
    Note("totalSession_Count", user.totalSession_Count, user.totalSession_Count + 1);
    Note("session_TimeStart", user.session_TimeStart, now);
}

}  // namespace Orvale
