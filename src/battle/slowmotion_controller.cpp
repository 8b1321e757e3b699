#include "battle/slowmotion_controller.h"

#include "battle/camera_slow_motion.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(SlowmotionController, TimeScaleValue, TotalTime, NumberZombieKilledContinuous,
         TimeZombieKilledContinuous, NumberHeadShotContinuous, AlwaysActive, minDistance, maxDistance)

namespace {
engine::PerRun<engine::Ref<SlowmotionController>> slowmotionController;
}

const engine::Ref<SlowmotionController>& SlowmotionController::Instance() { return *slowmotionController; }
void SlowmotionController::OnCreate() { *slowmotionController = this; }

// The battle's row in the table of kill-cams, which also says how often this slow motion may come.
const ConfigXraySlowmotionMissionRecord* SlowmotionController::Config() {
    return ConfigManager::instance()->configXraySlowmotionMission()->GetConfigsById(
        GameHub::instance()->curBattleIDSelect);
}

float SlowmotionController::GetCurrentSlowingValue() const {
    return IsRunning() ? TimeScaleValue.At(counter / TotalTime) : 1;
}

void SlowmotionController::OnFrame() {
    if (GameHub::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE) return;  // no fight runs
    CurTimeCountdown -= engine::Time::Delta();
    CurTimeZombieKilledContinuous -= engine::Time::Delta();
    if (CurTimeZombieKilledContinuous <= 0) CurNumberZombieKilledContinuous = 0;
    if (!IsRunning()) return;
    counter += engine::Time::UnscaledDelta();
    slowMotion.Set(GetCurrentSlowingValue());
    if (counter >= TotalTime) SetMyState(MyState::None);
    SoundManager::instance()->UpdateAudioScaleTime();  // lowers the pitch of the sounds, too
}

void SlowmotionController::OnZombieDead(ZombiePart part, engine::Vec3 hitPoint) {
    const float distance = engine::Distance(GameHub::instance()->player->Position(), hitPoint);
    if (CameraSlowMotion::IsRunning() || distance < minDistance || distance > maxDistance) return;
    const bool isHeadStreak = CountHeadShot(part == ZombiePart::Head);
    const bool isStreak = CountKill() || isHeadStreak;
    const auto* config = Config();
    const bool isLucky = isStreak && CurTimeCountdown <= 0 && config &&
                         engine::Random::Value() <= config->SlowmotionActiveRatio;
    if (isLucky || AlwaysActive) SlowingDown();
}

// Whether this kill completes a row of headshots. Any other kill breaks the row.
bool SlowmotionController::CountHeadShot(bool isHead) {
    if (isHead) ++CurNumberHeadShotContinuous;
    const bool isComplete = isHead && CurNumberHeadShotContinuous >= NumberHeadShotContinuous;
    if (isComplete || !isHead) CurNumberHeadShotContinuous = 0;
    return isComplete;
}

// Whether this kill completes a row of quick kills.
bool SlowmotionController::CountKill() {
    ++CurNumberZombieKilledContinuous;
    const bool isComplete = CurNumberZombieKilledContinuous >= NumberZombieKilledContinuous;
    if (isComplete) CurNumberZombieKilledContinuous = 0;
    CurTimeZombieKilledContinuous = isComplete ? 0 : TimeZombieKilledContinuous;
    return isComplete;
}

void SlowmotionController::SlowingDown() {
    if (const auto* config = Config()) CurTimeCountdown = config->SlowmotionDelayTime;
    SetMyState(MyState::Slowing);
    GameHub::instance()->player->ShowGrayScaleEffectKeepWarm(true, TotalTime);  // takes the colours away
    constexpr float kVolume = 0.5f;
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(EffectID::SlowTime), /*delay=*/0, kVolume);
}

void SlowmotionController::SetMyState(MyState state) {
    if (myState == state) return;
    myState = state;
    counter = 0;
    if (state == MyState::Slowing) return;
    slowMotion.End();
    if (const auto& system = GameHub::instance(); system && system->player)
        system->player->ShowGrayScaleEffectKeepWarm(false);
}

}  // namespace Orvale
