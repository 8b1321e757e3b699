#include "battle/gameplay.h"
#include "effects/sound_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/facebook_event_manager.h"
#include "tutorial/tutorial_mission1.h"
#include "tutorial/tutorial_mission2.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {
constexpr int kExitTitleText = 3003, kExitText = 3004;
constexpr float kClosingTime = 1;  // seconds
}  // namespace

void DSystem::PauseGame() {
    if (gameCurState == GameState::GAME_STATE_NONE) return;
    OnGamePause();
    TimeScaleManager::SetTimeScale(0);
}

void DSystem::ResumeGame() {
    if (gameCurState == GameState::GAME_STATE_NONE) return;
    OnGameResume();
    TimeScaleManager::ResumeTimeScale();
}

// ---- In the background. In tests and tools `startsGame` is false, and the game doesn't react.

// The pause menu opens only in a battle that still runs, and not in the battles of the tutorial.
// `showwingame` is true when the result of a won battle has been shown.
bool DSystem::CanPauseBattle() const {
    return gameCurState == GameState::GAME_STATE_ACTION_PHRASE && isGameStarted && !isGameEnded &&
           !(Gameplay::IsInstanceValid() && Gameplay::instance()->showwingame) &&
           userData->battleCompleted.Max() > 1 && !QZ2TutorialController::IsRunning() &&
           !TutorialMission1::IsRunning() && !TutorialMission2::IsRunning();
}

void DSystem::OnPause(bool paused) {
    if (!startsGame) return;
    engine::log::Warning(engine::Format("--> application pause: {0}", paused));
    const bool staysInMenu =
        gameCurState == GameState::GAME_STATE_IGM || gameNextState == GameState::GAME_STATE_IGM;
    isGamePaused = paused || staysInMenu;
    if (!paused) {
        realTimeStartPlayingGame = engine::Time::RealNow();
        CloudSave::ForgetCopy();
        if (ServerConfigManager::instance()->HaveServerTime) GetServerTimeOnly();
        if (!staysInMenu) ResumeGame();
        return;
    }
    // The system may end the process now, so a battle that is already decided pays its reward first. With
    // `mayGoOn`, the player can go on fighting the escort of a dead boss.
    ControlResult::BookBeforeEnd(/*mayGoOn=*/true);
    if (CanPauseBattle()) {
        engine::log::Warning("--> pause: OnApplicationPause");
        // GuiManager shows the HUD and older screens, and GUIManager shows all others.
        GuiManager::instance()->Hide(GuiManager::instance()->mainUIController);
        GUIManager::instance()->ShowView<Popup_PauseGameView>();
        // The state changes here and not in the next frame, because no frame may follow in the background.
        gameOldState = gameCurState;
        gameCurState = gameNextState = GameState::GAME_STATE_IGM;
        StateTouched();
    }
    ClosePlayedMinutes();  // the time in the background doesn't count as played
    engine::SettingsStore::SetText("playingTimeInMin", std::to_string(playingTimeInMin));
    engine::SettingsStore::Flush();  // the system can end a process in the background without warning
    PauseGame();
}

void DSystem::OnFocus(bool focused) {
    if (!startsGame) return;
    engine::log::Warning(engine::Format("On application focus: {0}", focused));
    if (!focused && gameCurState > GameState::GAME_STATE_SPLASH)
        AppsflyerEventTracking::TrackEventSessionResult(userData->totalSession_Count, sessionTimeCount);
}

// A soft pause: the box "Game paused" shows and the sounds stop, but the time of the game goes on. PauseGame
// stops the time, too.
void DSystem::ShowGamePausedBox() {
    isPauseGameBoxShowing = isSoftPauseGame = true;
    SoundManager::instance()->PauseSoundBack();
    SoundManager::instance()->PauseAllZombieMoveSound();
    DMessageBox::instance()->Show({.type = DMessageType::Information,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = "Game paused",
                                   .yesAction = [this] { HideGamePausedBox(); },
                                   .showCloseBtn = true});
}

void DSystem::HideGamePausedBox() {
    if (!std::exchange(isPauseGameBoxShowing, false)) return;
    DMessageBox::instance()->Hide();
    StartRoutine(SoundManager::instance()->DelaySetEnableSoundBG());  // plays the music again
    isSoftPauseGame = false;
}

// ---- The end

void DSystem::AskToExitGame() {
    // In the Outbreak the back key closes a screen or leads back to the map, so it must not end the game.
    if (EventShortTimeController::IsHaveBackkey()) return;
    DMessageBox::instance()->Show({.type = DMessageType::ExitGame,
                                   .title = DUtil::GetString(kExitTitleText),
                                   .caption = DUtil::GetString(kExitText),
                                   .yesAction = [this] { DoPreApplicationQuit(); },
                                   .noAction = [] { DMessageBox::instance()->Hide(); }});
}

void DSystem::SaveBeforeQuit() {
    ClosePlayedMinutes();
    if (gameCurState > GameState::GAME_STATE_SPLASH) SaveGameLocal();
    FacebookEventManager::instance()->LogEvent("Stop game");
}

void DSystem::OnQuit() {
    if (!savesAtEnd) return;
    ControlResult::BookBeforeEnd(/*mayGoOn=*/false);  // pays the reward of a battle that is decided
    SaveBeforeQuit();
}

void DSystem::DoPreApplicationQuit() {
    SaveBeforeQuit();
    ApplicationQuitWithoutSaveData(kClosingTime);
}

void DSystem::ApplicationQuitWithoutSaveData(float delay) {
    savesAtEnd = false;  // so that OnQuit doesn't save either
    StopAllRoutines();
    WaitForApplicationQuit(delay);
}

// In spite of its name this only ends the process. The player has to start the game again himself.
void DSystem::RestartGame(float waitingTime) { WaitForApplicationQuit(waitingTime + kClosingTime); }

// Ends the process after `delay` seconds of real time.
void DSystem::WaitForApplicationQuit(float delay) {
    engine::Timer::AfterReal(delay, engine::FrameLoop::Quit, this);
}

}  // namespace Orvale
