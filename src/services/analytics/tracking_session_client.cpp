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

// Sets a field of the player's save, and also stores its value by itself, because a session can end before
// the game saves again.
void Note(const char* key, int& field, int value) {
    field = value;
    engine::SettingsStore::SetInt(key, value);
}

}  // namespace

// The session's start and the time of leaving are both set to now, so CheckTimeOn only writes its line into
// the log.
void TrackingSessionClient::OnSceneStart() {
    Note("session_TimeStart", DSystem::instance()->userData->session_TimeStart, curTime());
    NoteOff();
    CheckTimeOn();
    engine::Application::Ending->Add(this, &TrackingSessionClient::NoteOff);
}

void TrackingSessionClient::OnPause(bool paused) {
    if (paused)
        NoteOff();
    else
        CheckTimeOn();
}

void TrackingSessionClient::NoteOff() {
    Note("session_TimeLastOff", DSystem::instance()->userData->session_TimeLastOff, curTime());
}

void TrackingSessionClient::CheckTimeOn() {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    const int now = curTime();
    const int secondsAway = now - user.session_TimeLastOff;
    const int secondsPlayed = user.session_TimeLastOff - user.session_TimeStart;
    engine::log::Info(engine::Format("CheckTimeOn durationSession {0}", secondsPlayed));
    if (secondsPlayed < 0) return NoteOff();  // the player has set the clock back
    if (secondsAway <= secIn30Minute) return;
    game.sessionTimeCount = 0;  // the seconds that the session has lasted
    Note("totalSession_Count", user.totalSession_Count, user.totalSession_Count + 1);
    Note("session_TimeStart", user.session_TimeStart, now);
}

}  // namespace Orvale
