#include "debug/cheats/cheat_manager.h"

#include <algorithm>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/build_info.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/fast_play.h"
#include "debug/harness/firebase_test_lab_controller.h"
#include "debug/overlays/box_logs.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/host/script_target.h"
#include "engine/math/numbers.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(CheatManager, Auto, SetAuto, SetBotFights, BotFights, IsImmortal, SetIsImmortal, SetCurrentTimeScale,
         SetPowerRatio, AccuracyRatio, HeadshotRatio, InitSeed, SetMission, AddScene, StartTestLoop,
         IsTestLoop)

namespace {

const engine::ScriptTarget cheatsInScripts([] { return CheatManager::instance(); });

constexpr double kImmortalHealth = 9'999'999;
constexpr float kSlowestSpeed = 0.25f, kFastestSpeed = 16;
constexpr float kLongestFastFrame = 0.03f;  // seconds
constexpr int kFramesOfHold = 4;

}  // namespace

CheatManager::CheatManager() { CallInterval(); }
CheatManager::~CheatManager() {
    if (errorListener) engine::log::RemoveListener(errorListener);
}

void CheatManager::InitSeed(int seed) { Random = engine::RandomSource(static_cast<std::uint64_t>(seed)); }

void CheatManager::SetMission(int mission) {
    if (BuildInfo::AllowsCheats()) FastPlay::SetMission(DSystem::instance()->curBattleIDSelect = mission);
}

void CheatManager::AddScene(const std::string& name) {
    if (BuildInfo::AllowsCheats()) engine::Scenes::Load(name, engine::Scenes::Mode::Additive);
}

// ---- The bot

void CheatManager::SetAuto(bool on) {
    if (!BuildInfo::AllowsCheats() || std::exchange(isAuto, on) == on) return;
    if (on && !errorListener)
        errorListener = engine::log::AddListener([this](engine::log::Level level, std::string_view) {
            if (level == engine::log::Level::Error) hasHeardError = true;
        });
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    bot.SetAutoProcessMission(on);
    bot.SetAutoPlayBattle(on);
    AutoChanged(on);
}

bool CheatManager::BotFights() const { return DSystem::instance()->autoPlay().isAutoPlayBattle(); }
void CheatManager::SetBotFights(bool on) { DSystem::instance()->autoPlay().SetAutoPlayBattle(on); }

// In the frame after the error, outside whatever raised it. One that this raises itself is not reported.
void CheatManager::OnError() {
    SetAuto(false);
    engine::Contain(nullptr, [] {
        if (const auto& console = FastPlay::instance()) {
            console->ToggleLogWindow(true);
            console->logWindow->Save();
        }
        DMessageBox::instance()->Show(
            DMessageType::OKBtnOnly, "Notice", "The game has met an error",
            [] { DMessageBox::instance()->Hide(); }, {}, engine::Align::Centre, false, true);
    });
    hasHeardError = false;
}

bool CheatManager::IsApplyCheat() const {
    return currentTimeScale >= 2 && DSystem::instance()->autoPlay().isAutoPlayBattle();
}

// ---- Damage and health

double CheatManager::GetDamage(const PlayerController& player) const {
    double damage = player.gun->damage;
    if (UsePowerRatio() && Power > 0 && player.IsMain())
        damage = damage * (SuggestPower * powerRatio) / Power;
    if (UseLogicAccuracyForAuto(&player))
        damage = damage * (1 - HeadshotRatio) + damage * HeadshotRatio * 1.5;
    return damage;
}

bool CheatManager::UseLogicAccuracyForAuto(const PlayerController* player) const {
    const PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    return player && bot.isAutoPlayBattle() && !bot.PlaysByHand() && player->IsMain() &&
           player->gun->Is(GUNID::AK47);
}

// Every battle load sets it again; off then leaves the player the health that he has.
void CheatManager::SetIsImmortal(bool on) {
    if (!BuildInfo::AllowsCheats()) return;
    const bool wasOn = std::exchange(isImmortal, on);
    if (const auto& player = DSystem::instance()->player; player && on) {
        player->SetMaxHP(kImmortalHealth);
        player->SetCurHP(kImmortalHealth);
    } else if (player && wasOn) {
        player->RefreshHpAndMp();
    }
    if (on != wasOn) engine::SettingsStore::SetInt(GOD, on);
    CheckImmortalCommand();
}

// ---- Speed

void CheatManager::CallInterval() {
    StopInterval();
    interval = engine::Timer::EveryFrame([this] {
        if (hasHeardError) OnError();
        currentTimeScale > 1 ? CheckForceTimeScale() : KeepTimeScale();
    });
}
void CheatManager::StopInterval() { interval.Dispose(); }

void CheatManager::SetCurrentTimeScale(float scale) {
    if (!BuildInfo::AllowsCheats()) return;
    currentTimeScale = scale;
    CheckTimeScaleCommand();
}

// At speed 1 the time is left to pauses and slow motions.
void CheatManager::KeepTimeScale() {
    if (engine::Time::Frame() >= holdUntilFrame && engine::RoundToInt(currentTimeScale) != 1)
        TimeScaleManager::SetTimeScale(currentTimeScale);
}

void CheatManager::CheckForceTimeScale() {
    if (currentTimeScale > 1)
        engine::Time::UnscaledDelta() > kLongestFastFrame ? ForceTimeScaleTo1() : KeepTimeScale();
}

void CheatManager::ForceTimeScaleTo1() {
    if (currentTimeScale <= 1) return;
    TimeScaleManager::SetTimeScale(1);
    holdUntilFrame = engine::Time::Frame() + kFramesOfHold;
}

void CheatManager::ChooseTimeScale(float scale) {
    SetCurrentTimeScale(scale);
    if (BuildInfo::AllowsCheats()) TimeScaleManager::SetTimeScale(scale);
}

void CheatManager::ReduceTimeScale() {
    ChooseTimeScale(
        engine::RoundToInt(currentTimeScale) == 0 ? 0.5f : std::max(currentTimeScale / 2, kSlowestSpeed));
}
void CheatManager::IncreaseTimeScale() {
    ChooseTimeScale(
        engine::RoundToInt(currentTimeScale) == 0 ? 2 : std::min(currentTimeScale * 2, kFastestSpeed));
}
void CheatManager::ResetTimeScale() { ChooseTimeScale(engine::RoundToInt(currentTimeScale) == 1 ? 0 : 1); }

// ---- Power

void CheatManager::SetPowerInBattle(double power, double suggestPower) {
    Power = power;
    SuggestPower = suggestPower;
}

void CheatManager::SetPowerRatio(float ratio) {
    if (!BuildInfo::AllowsCheats()) return;
    powerRatio = ratio;
    CheckPowerRatioCommand();
}

void CheatManager::ReducePowerRatio() { SetPowerRatio(powerRatio > 1 ? powerRatio - 1 : 1); }
void CheatManager::IncreasePowerRatio() { SetPowerRatio((powerRatio < 0 ? 1 : powerRatio) + 1); }
void CheatManager::ResetPowerRatio() { SetPowerRatio(powerRatio > 1 || powerRatio < 0 ? 1 : -1); }

void CheatManager::StartTestLoop() { FirebaseTestLabController::StartGameLoop(0); }

bool CheatManager::IsTestLoop() const { return FirebaseTestLabController::IsRunning(); }

}  // namespace Orvale
