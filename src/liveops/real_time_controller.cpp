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

constexpr const char* kWebDate = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
const DateTime kStartOf1970 = DateTime::FromUnixSeconds(0);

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

// ---- Running on

void RealTimeController::SetRealTimeTicks(std::int64_t ticks) {
    realTimestampTick = ticks;
    deltaTime = engine::Time::RealNow();
}

void RealTimeController::OnFrame() {
    if (MyStateRef == MyState::Detect && DSystem::instance() && DSystem::instance()->isNetworkAvailable())
        Ask();
    if (!Verified()) return;
    const float now = engine::Time::RealNow(), passed = now - std::exchange(deltaTime, now);
    realTimestampTick += engine::ToInt<std::int64_t>(passed * TimeSpan::kSecond);
    realTimestampSec = realTimestampTick / TimeSpan::kSecond;
}

void RealTimeController::OnPause(bool paused) {
    if (!paused && Verified()) Ask();
}

// ---- Asking. A clock that knows the time runs on until the next answer, also when none comes.

void RealTimeController::Ask() {
    if (!Verified()) MyStateRef = MyState::Detecting;
    if (TakesDeviceTime()) return SetTime(engine::WallClock::UtcNow());
    if (!urls.empty()) return void(StartRoutine(CoroutineGetDateTime()));
    engine::TimeService::Current().Ask([self = engine::Ref(this)](std::optional<DateTime> time) {
        if (self) time ? self->SetTime(time->WithKind(engine::TimeKind::Local).ToUtc()) : self->Fail();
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

void RealTimeController::Fail() {
    if (!Verified()) MyStateRef = MyState::Detect;
}

// ---- Developers

void RealTimeController::SetCheatTime(std::int64_t seconds) {
    static constexpr std::int64_t kMost = 3'000'000'000;  // seconds; further away a date can't be written
    const auto within = [](std::int64_t value) { return std::clamp(value, -kMost, kMost); };
    cheatRealTimeStampSec = seconds == 0 ? 0 : within(cheatRealTimeStampSec + within(seconds));
    SettingsStore::SetText(PREF_CHEATTIME, GetCheatTime());
    if (const auto& event = EventShortTimeController::Instance) event->OnCheatTime();
    if (const auto& events = EventLiveOpsController::Instance) events->OnCheatTime();
}

}  // namespace Orvale
