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

// What most code asks DSystem for: the player and his record, the chosen battle, and what the game is doing.
// `GameHub::instance()` is that same object; this header is short, so that a change of DSystem builds
// quickly.
class GameHub : public SingletonMono<GameHub> {
    DESCRIBED(SingletonMono)
public:
    static constexpr bool kMadeOnDemand = false;  // absent until the first scene is there

    GameHub();
    ~GameHub() override;

    // The bus on which the parts of a battle tell each other what happened.
    static EventManager& Events();

    const std::unique_ptr<DataNetworkTransfer::UserData> userData;
    engine::RandomSource random{engine::Random::Bits()};  // for rolls of skills and rewards
    engine::Ref<DailyQuestManager> dailyQuestManager;     // on this object
    engine::Ref<QuestManager> questManager;

    // ---- What the game is doing. A request is applied in the next frame.
    void SwitchState(GameState state);
    GameState gameCurState = GameState::GAME_STATE_NONE;
    GameState gameNextState = GameState::GAME_STATE_NONE;
    GameState gameOldState = GameState::GAME_STATE_NONE;
    SubMapState subMapState() const { return submapstate; }
    void SetSubMapState(SubMapState state);
    engine::Event<> StateTouched;          // gameCurState or the map's own state was written
    SceneID curSceneID = SceneID::Splash;  // the last one asked for
    bool isGamePaused = false;
    bool isUseCheat = false;                                    // of developers
    std::vector<engine::Ref<engine::SceneObject>> listBtnBack;  // while there is one, the back key is its own

    // Leaving a paused battle mutes the game until the map is there. These are the player's own switches.
    std::optional<bool> cacheSoundEff, cacheSoundBG;
    void RestoreSoundSwitches();

    // ---- Which battle is chosen
    MissionType missiontype() const { return missionType; }
    void SetMissiontype(MissionType type);  // Normal also drops the sub-type
    Orvale::SubMissionType SubMissionType = Orvale::SubMissionType::None;
    bool MissionTypeChallangeMode() const;  // a numbered mission, also of the short-time event, or the tower
    int curBattleIDSelect = 0, curMissionSelect = 0, current_FarmModeMission = 0;

    // ---- The battle
    engine::Ref<PlayerController> player;
    std::vector<engine::Ref<PlayerController>> players;
    engine::Ref<ZombiePoolManager> zombilePool;
    std::vector<engine::Ref<ZombieBase>> listBosses;
    engine::Ref<ZombieBase> boss() const;
    bool isGameStarted = false, isGameEnded = false, endBattle = false;
    float battleDuration = 0;

    // The first outcome holds, until the next battle's start opens it again.
    bool DecideOutcome(bool won);  // false when there is one already
    void OpenOutcome();
    bool IsOutcomeDecided() const { return isOutcomeDecided; }
    bool IsWin() const { return isWin; }
    void SetIsWin(bool won);  // true decides, and tells the HUD; neither changes a decided battle
    bool IsGameEnd() const { return endBattle || isGameEnded; }
    bool isWin = false, isHoldPauseButton = false;

private:
    MissionType missionType = MissionType::Normal;
    SubMapState submapstate = SubMapState::MAP_STATE_NONE;
    bool isOutcomeDecided = false;
};

}  // namespace Orvale
