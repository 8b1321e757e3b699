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

constexpr double kImmortalHealth = 9'999'999;  // an immortal player can be hurt, but never loses so much
// Times the normal speed. The button for a lower speed usually stops at 0.5 already (see ReduceTimeScale).
constexpr float kSlowestSpeed = 0.25f, kFastestSpeed = 16;
constexpr float kLongestFastFrame = 0.03f;  // seconds; after a longer frame the speed is 1
constexpr int kFramesAtNormalSpeed = 4;
constexpr float kPowerRatioOff = -1;

}  // namespace

CheatManager::CheatManager() { CallInterval(); }
CheatManager::~CheatManager() {
    if (errorListener) engine::log::RemoveListener(errorListener);
}

void CheatManager::InitSeed(int seed) { Random = engine::RandomSource(static_cast<std::uint64_t>(seed)); }

void CheatManager::SetMission(int mission) {
    if (!BuildInfo::AllowsCheats()) return;
    DSystem::instance()->curBattleIDSelect = mission;
    FastPlay::SetMission(mission);
}

void CheatManager::AddScene(const std::string& name) {
    if (BuildInfo::AllowsCheats()) engine::Scenes::Load(name, engine::Scenes::Mode::Additive);
}

// ---- The bot

void CheatManager::SetAuto(bool on) {
    if (!BuildInfo::AllowsCheats() || isAuto == on) return;
    isAuto = on;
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

// Stops the bot, saves the log and tells the developer. The listener only notes an error, and this function
// runs in the next frame, when the code that reported the error is done. Contain logs errors that happen in
// here. They don't start this function again, as `hasHeardError` is reset at the end.
void CheatManager::OnError() {
    SetAuto(false);
    engine::Contain(/*where=*/nullptr, [] {
        if (const auto& console = FastPlay::instance()) {
            console->ToggleLogWindow(true);
            console->logWindow->Save();
        }
        DMessageBox::instance()->Show(
            DMessageType::OKBtnOnly, "Notice", "The game has met an error",
            [] { DMessageBox::instance()->Hide(); }, /*noAction=*/{}, engine::Align::Centre,
            /*showItem=*/false, /*showCloseBtn=*/true);
    });
    hasHeardError = false;
}

bool CheatManager::IsApplyCheat() const {
    return currentTimeScale >= 2 && DSystem::instance()->autoPlay().isAutoPlayBattle();
}

// ---- Damage and health

double CheatManager::GetDamage(const PlayerController& player) const {
    double damage = player.gun->damage;
    // The damage that the shot would do if the player's power were SuggestPower * powerRatio.
    if (UsePowerRatio() && Power > 0 && player.IsMain())
        damage = damage * (SuggestPower * powerRatio) / Power;
    // If random numbers decide whether a shot of the bot hits, they don't decide which part it hits. Each
    // shot does the average damage of body shots and headshots instead.
    constexpr double kDamageOfHeadshot = 1.5;  // times that of a body shot
    if (UseLogicAccuracyForAuto(&player))
        damage = damage * (1 - HeadshotRatio) + damage * HeadshotRatio * kDamageOfHeadshot;
    return damage;
}

// Random numbers only decide about hits of the bot with the AK47. With all other guns, and when the bot plays
// like a person (`PlaysByHand`), its aim decides.
bool CheatManager::UseLogicAccuracyForAuto(const PlayerController* player) const {
    const PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    return player && bot.isAutoPlayBattle() && !bot.PlaysByHand() && player->IsMain() &&
           player->gun->Is(GUNID::AK47);
}

// At the end of its loading, every battle calls this with the present value, because the new player doesn't
// have the immortal's health yet. If the value was false already, the player's health stays as it is.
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

// From now on, each frame handles errors and keeps the chosen speed.
void CheatManager::CallInterval() {
    StopInterval();
    interval = engine::Timer::EveryFrame([this] {
        if (hasHeardError) OnError();
        if (currentTimeScale > 1)
            CheckForceTimeScale();
        else
            KeepTimeScale();
    });
}
void CheatManager::StopInterval() { interval.Dispose(); }

void CheatManager::SetCurrentTimeScale(float scale) {
    if (!BuildInfo::AllowsCheats()) return;
    currentTimeScale = scale;
    CheckTimeScaleCommand();
}

// Sets the chosen speed again, because the game also sets its speed, for example when it pauses. Slow motions
// keep their effect. A chosen speed that rounds to 1, such as 0.75, is not set again.
void CheatManager::KeepTimeScale() {
    if (engine::Time::Frame() >= holdUntilFrame && engine::RoundToInt(currentTimeScale) != 1)
        TimeScaleManager::SetTimeScale(currentTimeScale);
}

// At a high speed, a long frame would be a huge step of the game's time. So the speed is 1
// after such a frame.
void CheatManager::CheckForceTimeScale() {
    if (currentTimeScale <= 1) return;
    if (engine::Time::UnscaledDelta() > kLongestFastFrame)
        ForceTimeScaleTo1();
    else
        KeepTimeScale();
}

void CheatManager::ForceTimeScaleTo1() {
    if (currentTimeScale <= 1) return;
    TimeScaleManager::SetTimeScale(1);
    holdUntilFrame = engine::Time::Frame() + kFramesAtNormalSpeed;
}

void CheatManager::ChooseTimeScale(float scale) {
    SetCurrentTimeScale(scale);
    if (BuildInfo::AllowsCheats()) TimeScaleManager::SetTimeScale(scale);
}

// Two buttons halve and double the speed. From a pause (speed 0) they go to 0.5 and to 2. They do the same
// from speed 0.5, because RoundToInt rounds 0.5 to 0.
void CheatManager::ReduceTimeScale() {
    const bool isPaused = engine::RoundToInt(currentTimeScale) == 0;
    ChooseTimeScale(isPaused ? 0.5f : std::max(currentTimeScale / 2, kSlowestSpeed));
}
void CheatManager::IncreaseTimeScale() {
    const bool isPaused = engine::RoundToInt(currentTimeScale) == 0;
    ChooseTimeScale(isPaused ? 2 : std::min(currentTimeScale * 2, kFastestSpeed));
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

// Two buttons change the ratio by 1. The lowest ratio is 1. If the ratio is off, "-" sets 1, and "+" sets 2.
void CheatManager::ReducePowerRatio() { SetPowerRatio(powerRatio > 1 ? powerRatio - 1 : 1); }
void CheatManager::IncreasePowerRatio() { SetPowerRatio((powerRatio < 0 ? 1 : powerRatio) + 1); }
// Sets the ratio to 1. If it is 1 already, switches the ratio off.
void CheatManager::ResetPowerRatio() { SetPowerRatio(powerRatio > 1 || powerRatio < 0 ? 1 : kPowerRatioOff); }

void CheatManager::StartTestLoop() { FirebaseTestLabController::StartGameLoop(/*scenario=*/0); }

bool CheatManager::IsTestLoop() const { return FirebaseTestLabController::IsRunning(); }

}  // namespace Orvale
