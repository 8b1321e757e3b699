#include "game/game_hub.h"

#include <utility>

#include "battle/abandoned_battle.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "game/user_data.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(GameHub, gameCurState, curSceneID, isGamePaused, SubMissionType, curBattleIDSelect, isGameStarted,
         isGameEnded, isWin, missiontype, SetMissiontype, SwitchState)

GameHub::GameHub() : userData(std::make_unique<DataNetworkTransfer::UserData>()) {}
GameHub::~GameHub() = default;

EventManager& GameHub::Events() {
    static engine::PerRun<EventManager> events;
    return *events;
}

void GameHub::SwitchState(GameState state) {
    // GAME_STATE_IGM is the pause of a battle.
    const bool leavesPausedBattle =
        state == GameState::GAME_STATE_LOADING_MAP && gameNextState == GameState::GAME_STATE_IGM;
    if (leavesPausedBattle) {
        // SoundPalette can have muted the effects before. Then the player's own setting is already in the
        // cache.
        cacheSoundEff = cacheSoundEff.value_or(userData->isEnableSoundEffect());
        cacheSoundBG = userData->isEnableSoundBG();
        userData->SetIsEnableSoundEffect(false);
        userData->SetIsEnableSoundBG(false);
    }
    if (state == GameState::GAME_STATE_LOADING_MAP) AbandonedBattle::StandStill();
    gameNextState = state;
}

void GameHub::RestoreSoundSwitches() {
    if (const auto on = std::exchange(cacheSoundEff, std::nullopt)) userData->SetIsEnableSoundEffect(*on);
    if (const auto on = std::exchange(cacheSoundBG, std::nullopt)) {
        userData->SetIsEnableSoundBG(*on);
        SoundManager::instance()->SetEnableSoundBG();  // the map's music could not start while it was off
    }
}

void GameHub::SetSubMapState(SubMapState state) {
    submapstate = state;
    StateTouched();
}

void GameHub::SetMissiontype(MissionType type) {
    missionType = type;
    if (type == MissionType::Normal) SubMissionType = SubMissionType::None;
}

// True for the campaign (Normal), the tower (Extreme) and the Outbreak (EventShortTime).
bool GameHub::MissionTypeChallangeMode() const {
    return missionType == MissionType::Normal || missionType == MissionType::Extreme ||
           missionType == MissionType::EventShortTime;
}

engine::Ref<ZombieBase> GameHub::boss() const { return listBosses.empty() ? nullptr : listBosses.front(); }

bool GameHub::DecideOutcome(bool won) {
    const bool wasDecided = std::exchange(isOutcomeDecided, true);
    if (wasDecided) return false;
    isWin = won;
    return true;
}

void GameHub::OpenOutcome() { isOutcomeDecided = isWin = false; }

// False only says that the battle is not won yet. It doesn't decide that the battle is lost.
void GameHub::SetIsWin(bool won) {
    if (won) DecideOutcome(true);
    if (!isOutcomeDecided) isWin = false;  // scripts and tests can have set the field themselves
    const bool isWonNow = won && isWin;    // not if the battle was already lost
    if (!isWonNow) return;
    if (const auto hud = MainUIEvent::Current()) hud->SetLastHit();
    isHoldPauseButton = true;
}

}  // namespace Orvale
