#include <algorithm>

#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

constexpr int kLowFrameRate = 30;     // frames a second
constexpr int kLowFramesInADrop = 5;  // so many slow frames in a row count as one drop

// 0 for a time that was never set.
int DaysSince(std::int64_t ticks) {
    return ticks < 1 ? 0 : engine::TimeSpan(engine::WallClock::Now().Ticks() - ticks).Days();
}

}  // namespace

void DSystem::StartRecordFps() {
    if (std::exchange(IsRecordingFPS, true)) return;
    frameCount = HighestFPS = DropCountFPS = DropContinuous = 0;
    totalTime = 0;
    LowestFPS = std::numeric_limits<int>::max();
}

void DSystem::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt == BattleEvent::BattleState::End) StopRecordFps();
}

// Records the frame rate of this frame, if a battle runs.
void DSystem::UpdateBuffer() {
    const bool isFighting =
        gameCurState == GameState::GAME_STATE_ACTION_PHRASE && isGameStarted && !IsGameEnd();
    if (isFighting && IsRecordingFPS) CalculateFPS();
}

void DSystem::CalculateFPS() {
    const int fps = engine::ToInt(1 / engine::Time::UnscaledDelta());
    DropContinuous = fps > kLowFrameRate ? 0 : DropContinuous + 1;
    if (DropContinuous == kLowFramesInADrop) {
        ++DropCountFPS;
        DropContinuous = 0;
    }
    HighestFPS = std::max(HighestFPS, fps);
    LowestFPS = std::min(LowestFPS, fps);
    totalTime += engine::Time::UnscaledDelta();
    ++frameCount;
    AverageFPS = static_cast<float>(frameCount) / totalTime;
}

void DSystem::CheckUpdateTimePlayingGame() {
    constexpr float kMinute = 60;  // seconds
    if (engine::Time::RealNow() - realTimeStartPlayingGame >= kMinute) ClosePlayedMinutes();
}

// Adds the time since the last call to the played minutes, rounded to whole minutes.
void DSystem::ClosePlayedMinutes() {
    const float now = engine::Time::RealNow();
    const float secondsPlayed = now - realTimeStartPlayingGame;
    realTimeStartPlayingGame = now;
    playingTimeInMin += engine::RoundToInt(secondsPlayed / 60);
}

int DSystem::PlayedDay() const { return userData->countLastDayGift - userData->dayFirstGetGift; }
int DSystem::InstallDay() const { return DaysSince(userData->firstStartTime); }
int DSystem::LastPurchasedDay() const { return DaysSince(userData->lasttime_purchased); }

float DSystem::AveragePaidAmount() const {
    if (userData->purchasedMoney <= 0 || userData->purchasedCount <= 0) return 0;
    return userData->purchasedMoney / static_cast<float>(userData->purchasedCount);
}

std::int64_t DSystem::GetFreeMemory() { return engine::Application::FreeMemory(); }

}  // namespace Orvale
