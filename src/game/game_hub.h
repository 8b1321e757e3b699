#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/event_manager.h"
#include "core/singleton_mono.h"
#include "engine/core/event.h"
#include "engine/core/random.h"
#include "terms/game_state.h"
#include "terms/mission_type.h"
#include "terms/scene_id.h"
#include "terms/sub_map_state.h"

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

class DailyQuestManager;
class PlayerController;
class QuestManager;
class ZombieBase;
class ZombiePoolManager;

// The part of DSystem that most code needs: the player and his record, the chosen battle, and what the game
// is doing. `GameHub::instance()` and `DSystem::instance()` are the same object. Most files include only this
// header, so that a change of DSystem's long header compiles few files anew.
class GameHub : public SingletonMono<GameHub> {
    DESCRIBED(SingletonMono)
public:
    static constexpr bool kMadeOnDemand = false;  // `instance()` is null until the first scene has loaded

    GameHub();
    ~GameHub() override;

    // Carries the events of battles and of the game as a whole.
    static EventManager& Events();

    const std::unique_ptr<DataNetworkTransfer::UserData> userData;
    engine::RandomSource random{engine::Random::Bits()};  // random numbers for skills and rewards
    engine::Ref<DailyQuestManager> dailyQuestManager;     // a component of GameHub's own object
    engine::Ref<QuestManager> questManager;               // a component of GameHub's own object

    // ---- What the game is doing. SwitchState only sets gameNextState; the change happens in the next frame.
    void SwitchState(GameState state);
    GameState gameCurState = GameState::GAME_STATE_NONE;
    GameState gameNextState = GameState::GAME_STATE_NONE;
    GameState gameOldState = GameState::GAME_STATE_NONE;
    // The screen that is open on the map. MAP_STATE_NONE stands for the map itself.
    SubMapState subMapState() const { return submapstate; }
    void SetSubMapState(SubMapState state);
    engine::Event<> StateTouched;  // gameCurState or the map's own state was set, perhaps to the same value
    SceneID curSceneID = SceneID::Splash;  // the scene that is loaded, or that a load is bringing
    bool isGamePaused = false;
    bool isUseCheat = false;  // developers' cheats are on. Only DSystem::SetUseCheat sets this
    // Objects that handle the back key themselves. While there is one, the key doesn't ask to leave the game.
    std::vector<engine::Ref<engine::SceneObject>> listBtnBack;

    // When the player leaves a paused battle, the game is muted until the map has loaded. Until then,
    // `cacheSoundEff` and `cacheSoundBG` hold the player's own settings for effects and music.
    std::optional<bool> cacheSoundEff, cacheSoundBG;
    void RestoreSoundSwitches();  // ends the muting

    // ---- Which battle is chosen
    MissionType missiontype() const { return missionType; }
    void SetMissiontype(MissionType type);  // MissionType::Normal also resets SubMissionType
    // Pylon for a battle in which the player defends beacons.
    Orvale::SubMissionType SubMissionType = Orvale::SubMissionType::None;
    // Whether the chosen battle is a mission of the campaign or of the Outbreak, or a floor of the tower. In
    // spite of its name this has nothing to do with challenges.
    bool MissionTypeChallangeMode() const;
    int curBattleIDSelect = 0;        // the battle's number
    int curMissionSelect = 0;         // the selected mission's place on the map
    int current_FarmModeMission = 0;  // the chosen level of the hijack, which the code calls farm mode

    // ---- The battle
    engine::Ref<PlayerController> player;
    std::vector<engine::Ref<PlayerController>> players;  // the player, and his allies in a squad raid
    engine::Ref<ZombiePoolManager> zombilePool;
    std::vector<engine::Ref<ZombieBase>> listBosses;
    engine::Ref<ZombieBase> boss() const;  // the first of `listBosses`; null if there is none
    bool isGameStarted = false;            // the battle's load is over
    bool isGameEnded = false;              // the battle is over
    bool endBattle = false;                // the player is leaving the battle, whether it is over or not
    float battleDuration = 0;              // seconds; 0 until the battle is over

    // Only the first outcome of a battle counts: a player who has won can't lose any more. The load of the
    // next battle calls OpenOutcome.
    bool DecideOutcome(bool won);  // false if the outcome was already decided
    void OpenOutcome();
    bool IsOutcomeDecided() const { return isOutcomeDecided; }
    bool IsWin() const { return isWin; }
    // SetIsWin(true) decides that the battle is won, and tells the HUD. SetIsWin(false) decides nothing: it
    // only says that the battle is not won yet. Use DecideOutcome(false) for a lost battle. An outcome that
    // is already decided stays.
    void SetIsWin(bool won);
    // Whether the battle is over (`isGameEnded`), or the player is leaving it (`endBattle`).
    bool IsGameEnd() const { return endBattle || isGameEnded; }
    bool isWin = false;
    bool isHoldPauseButton = false;  // the pause button doesn't work, as the battle is already decided

private:
    MissionType missionType = MissionType::Normal;
    SubMapState submapstate = SubMapState::MAP_STATE_NONE;
    bool isOutcomeDecided = false;
};

}  // namespace Orvale
