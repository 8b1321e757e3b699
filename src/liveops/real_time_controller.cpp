#include "liveops/real_time_controller.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/math/numbers.h"
#include "engine/net/web_request.h"
#include "engine/services/time_service.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "net/network_infos.h"

namespace Orvale {

using engine::DateTime, engine::SettingsStore, engine::TimeSpan;

DESCRIBE(RealTimeController, MyStateRef, urls, realTimestampSec, ReadData, Verified, SetCheatTime)

namespace {

// The format of the date in the header of a web server's answer.
constexpr const char* kWebDate = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
const DateTime kStartOf1970 = DateTime::FromUnixSeconds(0);

// With cheats, the time comes from the device, so that developers can try an event by setting the device's
// clock. A saved "use_device_time" other than "1" switches this off.
bool TakesDeviceTime() {
    return DSystem::instance()->UsesCheats() && SettingsStore::GetText("use_device_time", "1") == "1";
}

}  // namespace

std::int64_t RealTimeController::Seconds() { return Instance ? Instance->RealTimestampSec() : 0; }

DateTime RealTimeController::Now() const {
    return DateTime::FromUnixSeconds(static_cast<double>(RealTimestampSec()));
}

void RealTimeController::OnCreate() {
    Instance = this;
    if (ReadData)
        cheatRealTimeStampSec =
            engine::ParseInt<std::int64_t>(SettingsStore::GetText(PREF_CHEATTIME, "0")).value_or(0);
}

// ---- Counting the seconds

void RealTimeController::SetRealTimeTicks(std::int64_t ticks) {
    realTimestampTick = ticks;
    deltaTime = engine::Time::RealNow();
}

void RealTimeController::OnFrame() {
    if (MyStateRef == MyState::Detect && DSystem::instance() && DSystem::instance()->isNetworkAvailable())
        Ask();
    if (!Verified()) return;
    const float now = engine::Time::RealNow();
    const float passed = now - deltaTime;
    deltaTime = now;
    realTimestampTick += engine::ToInt<std::int64_t>(passed * TimeSpan::kSecond);
    realTimestampSec = realTimestampTick / TimeSpan::kSecond;
}

void RealTimeController::OnPause(bool paused) {
    if (!paused && Verified()) Ask();
}

// ---- Asking for the time. If the clock already knows the time, it goes on counting until an answer arrives,
// or for good if none does.

void RealTimeController::Ask() {
    if (!Verified()) MyStateRef = MyState::Detecting;
    if (TakesDeviceTime()) return SetTime(engine::WallClock::UtcNow());
    if (!urls.empty()) return void(StartRoutine(CoroutineGetDateTime()));
    engine::TimeService::Current().Ask([self = engine::Ref(this)](std::optional<DateTime> time) {
        if (!self) return;
        if (time)  // the service answers with the local time
            self->SetTime(time->WithKind(engine::TimeKind::Local).ToUtc());
        else
            self->Fail();
    });
}

engine::Routine<> RealTimeController::CoroutineGetDateTime() {
    for (std::size_t i = 0; i < urls.size(); ++i) {
        engine::WebQuery query;
        query.url = NetworkInfos::SafeUrl(urls[i]);
        const auto request = engine::WebRequests::Send(std::move(query));
        while (!request->IsDone()) co_await engine::NextFrame();
        const auto date =
            request->Succeeded() ? DateTime::Parse(request->Header("date"), kWebDate) : std::nullopt;
        if (date) co_return SetTime(*date);
        engine::log::Info("--> elo: no date from " + urls[i]);
    }
    Fail();
}

void RealTimeController::SetTime(const DateTime& now) {
    DateTimeDetected = now;
    SetRealTimeTicks((now - kStartOf1970).ticks);
    realTimestampSec = realTimestampTick / TimeSpan::kSecond;
    MyStateRef = MyState::Detected;
}

// Without an answer, an unknown time is asked for again in the next frame.
void RealTimeController::Fail() {
    if (!Verified()) MyStateRef = MyState::Detect;
}

// ---- Developers

void RealTimeController::SetCheatTime(std::int64_t seconds) {
    // About 95 years. The limit keeps a wrong input from leading to a date that can't be written.
    static constexpr std::int64_t kMost = 3'000'000'000;
    const auto within = [](std::int64_t value) { return std::clamp(value, -kMost, kMost); };
    cheatRealTimeStampSec = seconds == 0 ? 0 : within(cheatRealTimeStampSec + within(seconds));
    SettingsStore::SetText(PREF_CHEATTIME, GetCheatTime());
    if (const auto& event = EventShortTimeController::Instance) event->OnCheatTime();
    if (const auto& events = EventLiveOpsController::Instance) events->OnCheatTime();
}

}  // namespace Orvale
