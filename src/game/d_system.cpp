#include "game/d_system.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/host/application.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "game/data_player_default.h"
#include "game/events/state_events.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_loadout.h"
#include "player/player_controller.h"
#include "services/analytics/firebase_crashlytics.h"
#include "terms/quest_type.h"
#include "terms/shared_text.h"
#include "terms/trade_feature.h"
#include "terms/zombie_model.h"
#include "ui/actions/gui_action_event.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

// The state of the game (title, map, battle, pause), and what happens in each frame and at each change of
// state. There are two classes for screens: GuiManager shows the HUD and older screens, and GUIManager shows
// all others.

DESCRIBE(DSystem, startsGame, simulateBackKey, isShowFirstPlay, paymentObj, tweenAlpha, lbNotify, CBDDefault,
         goLangChoose, goOver, arrLangOB, minSensitivity, maxSensitivity, battleTimeScale, UsesCheats,
         SetUseCheat, countryAutoDetect, isDataLoadOK, zombieRemainInBattle, gameMoney, payMoney,
         SetGameMoney, SetPayMoney, SuperMenuPlay, SaveGameLocal, DoPreApplicationQuit, EquipedItems,
         InventoryUpdate, ChooseLangClick)

namespace {
constexpr int kBattleMissingText = 3022;  // "This mission cannot be found."
constexpr float kMapInputBlock = 1.25f;   // seconds without taps, after the player comes to the map

bool IsAtTitle() {
    const auto& cover = TransitionManager::instance();
    return cover && cover->BtnPlay->IsActive();
}
}  // namespace

DSystem::DSystem() = default;
DSystem::~DSystem() = default;

void DSystem::OnFrame() {
    if (!startsGame) return;
    sessionTimeCount += engine::Time::UnscaledDelta();
    UpdateBuffer();  // records the frame rate
    if (!hadInitSystem) return InitSystem();
    if (HandleBackKey()) return;
    if (gameNextState != gameCurState) ChangeState();
    const float secondsPlayed = engine::Time::RealNow() - *DailyQuestManager::StartGameTime;
    // For this type of quest, Counter takes the total and not an amount to add.
    dailyQuestManager->Counter(DailyQuestType::PlayGame, engine::ToInt(secondsPlayed / 60));
    CheckUpdateTimePlayingGame();
}

// During a tutorial the back key only shows a notice. A screen that is listed in `listBtnBack` handles the
// key itself. On the map and on the title screen, the key asks whether to leave the game.
bool DSystem::HandleBackKey() {
    if (!engine::Input::BackPressed() || !(simulateBackKey || engine::Application::IsPhone())) return false;
    if (QZ2TutorialController::IsRunning() || QuickTutorial::IsLeading()) {
        ShowNotify(DUtil::GetString(SharedText::kNotDuringIntroduction));
        return true;
    }
    std::erase(listBtnBack, nullptr);
    if (!listBtnBack.empty()) return true;
    // While a battle is about to begin, the question would cover the battle.
    const bool staysInState = gameNextState == gameCurState;
    const bool isOnMap = gameCurState == GameState::GAME_STATE_MAP && staysInState &&
                         GuiManager::instance()->IsWorldMapActive();
    if ((isOnMap || IsAtTitle()) && !GuiManager::instance()->IsMessageBoxShowing() &&
        PimLibs::UI::ViewManager::GetInstance()->GetViewCount(ViewLayerType::Topmost) == 0)
        AskToExitGame();
    return false;
}

// Makes the change that SwitchState has asked for. The states are the load of the map (LOADING_MAP), the map,
// the load of a battle (LOADING_SENCE), the battle (ACTION_PHRASE) and its pause (IGM).
void DSystem::ChangeState() {
    gameOldState = std::exchange(gameCurState, gameNextState);
    StateTouched();
    Events().HandleEvent(GameStateChangeEvent{gameOldState, gameCurState});
    FirebaseCrashlytics::LogStateChanged(gameOldState, gameCurState);

    switch (gameCurState) {
        case GameState::GAME_STATE_LOADING_MAP:
            if (gameOldState == GameState::GAME_STATE_IGM) {
                ResumeGame();
                isGamePaused = false;
            }
            endBattle = true;
            return LoadingManager::instance()->LoadToScene(SceneID::Map);
        case GameState::GAME_STATE_MAP:
            return EnterMap();
        case GameState::GAME_STATE_LOADING_SENCE:
            return EnterBattleLoad();
        case GameState::GAME_STATE_ACTION_PHRASE:
            return EnterBattle();
        case GameState::GAME_STATE_IGM:
            if (gameOldState == GameState::GAME_STATE_ACTION_PHRASE) {
                PauseGame();
                isGamePaused = true;
            }
            return;
        default:
            return;
    }
}

void DSystem::EnterMap() {
    GuiManager::instance()->BlockRaycast->Block(kMapInputBlock);
    ShowWorldMap = true;
    GameDirector::SetState(CoreGameState::WorldMap);
    SetSubMapState(SubMapState::MAP_STATE_NONE);
    if (paymentObj) paymentObj->SetActive(true);
    CheckShowPopUp_AskPermissionNotification();

    // After a daily raid, a hijack ("farm mode") or a floor of the tower, the player returns to the screen
    // from which he started the battle.
    if (playedRaidBoss) GUIManager::instance()->ShowView<Screen_RaidBossView>();
    if (playedFarmMode) {
        SetMissiontype(MissionType::FarmMode);
        GUIManager::instance()->ShowView<Screen_MissionInfoView>();
    }
    TowerLoadout::GiveBack();  // the guns that the player had before the tower lent him one
    // `stackPopup` is 0 if the tower's screen has started the battle.
    const bool wasOnTowerFloor = *TowerInfoView::stackPopup == 0;
    if (wasOnTowerFloor) GuiManager::instance()->ShowTowerInfoView();
}

// The scene in which the chosen battle takes place; none if the tables don't know the battle or its place.
std::optional<SceneID> DSystem::SceneOfBattle() const {
    const bool isTower = missiontype() == MissionType::Extreme;
    if (isTower) return SceneID::Winter_Town;
    if (missiontype() == MissionType::RaidBoss_QZ2 || missiontype() == MissionType::RaidBoss)
        return raidbossInfo ? std::optional(raidbossInfo->scene) : std::nullopt;
    const MisssionInfo mission = GetCurMissionSelect();
    const bool isNoneChosen = mission.battleInfoID == 0;
    if (isNoneChosen) return SceneID::Hospital;
    const PositionConfig* place =
        ConfigManager::instance()->configPosition()->GetConfigByID(mission.idPosition);
    return place ? std::optional(static_cast<SceneID>(place->idScene)) : std::nullopt;
}

void DSystem::EnterBattleLoad() {
    GuiManager::instance()->ResetHistory();
    OpenOutcome();  // forgets how the last battle ended
    if (const auto scene = SceneOfBattle()) return LoadingManager::instance()->LoadToScene(*scene);
    engine::log::Error(engine::Format("--> dsystem: battle {0} has no place on the map", curBattleIDSelect));
    DMessageBox::Tell(kBattleMissingText);
    SwitchState(GameState::GAME_STATE_LOADING_MAP);
}

void DSystem::EnterBattle() {
    endBattle = IsExitBattle = false;
    GameDirector::SetState(CoreGameState::Combat);
    if (gameOldState == GameState::GAME_STATE_IGM) {
        ResumeGame();
        isGamePaused = false;
    } else if (gameOldState == GameState::GAME_STATE_LOADING_SENCE) {
        isGameStarted = false;
        for (const auto& each : players) each->Init();
        PauseGame();  // the battle's load resumes the game when the load is over
    }
}

// Tells the map that the game's data has been loaded.
void DSystem::CallDoneToLoadGameData() {
    DoneToLoadGameData();
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::UpdateWMData));
}

}  // namespace Orvale
