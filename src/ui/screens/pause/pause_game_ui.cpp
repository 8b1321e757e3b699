#include "ui/screens/pause/pause_game_ui.h"

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_position.h"
#include "core/build_info.h"
#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/state_events.h"
#include "game/events/user_data_events.h"
#include "game/helpers/game_text.h"
#include "game/performance/optimize_controller.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "meta/quests/main_quest_helper.h"
#include "meta/quests/quest_manager.h"
#include "meta/tower/tower_info_view.h"
#include "player/player_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/tracking_records.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "terms/shared_text.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/loss_question.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/combo.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "ui/screens/result/battle_texts.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"

namespace Orvale {

DESCRIBE(PauseGameUI, txtVersionNumber, txtBuildNumber, txtScene, txtDifficulty, OnButtonResumeClick,
         OnButtonSettingClick, OnButtonExitClick)

namespace {

constexpr int kRaidText = 8011, kNoticeTitleText = 3009, kGiveUpText = 5502;

engine::PerRun<engine::Event<bool>> pauseShown;

void PlayPauseClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

std::string CapitalsOf(int textId) { return engine::ToUpper(DUtil::GetString(textId)); }

// The sound of a sniper's bullet that is being filmed; empty if there is none, or if sounds are off.
engine::Ref<engine::SoundSource> FlyingBulletSound() {
    const DSystem& game = *DSystem::instance();
    return game.sniperBullet && game.userData->isEnableSoundEffect()
               ? game.sniperBullet->Get<engine::SoundSource>()
               : nullptr;
}

// MissionTypeChallangeMode, in spite of its name, means the missions of the campaign and of the Outbreak and
// the floors of the tower.
void ReportAbandon(DSystem& game) {
    const MissionType type = game.missiontype();
    if (type == MissionType::RaidBoss_QZ2)
        AppsflyerEventTracking::TrackEventBossAbandon(BattleReport::Collect());
    if (!game.MissionTypeChallangeMode()) return;
    // Reloads count for this quest only within one mission, so it begins again.
    if (game.questManager) game.questManager->CheckResetIfNotCompleted(QuestType::ReloadInOneMission);
    // Analytics reports this result later. Giving up a floor of the tower (Extreme) doesn't change it.
    if (type != MissionType::Extreme) game.userData->lastPlayedMissionResult = "ABANDON";
    AppsflyerEventTracking::TrackEventMissionAbandon(BattleReport::Collect());
}

}  // namespace

engine::Event<bool>& PauseGameUI::OnShowUI() { return *pauseShown; }

// GetString returns these texts unchanged, and ignores its second argument. So the two labels are never
// translated.
void PauseGameUI::InitVersion() {
    txtVersionNumber->SetText(DUtil::GetString("Version: ", false) + std::string(BuildInfo::BuildVersion));
    txtBuildNumber->SetText(DUtil::GetString("Build: ", false) + engine::ToText(BuildInfo::BuildNumber));
}

void PauseGameUI::Show() {
    OnShowUI().Raise(true);
    // In a battle, the picture may have a lower resolution than the window. The menu needs the full one,
    // which OnBattleEnded sets. It is also meant for a pause.
    if (const auto& tuner = OptimizeController::Instance()) tuner->OnBattleEnded();
    // GuiManager has the older screens and the HUD's parts. GUIManager is another class, for newer screens.
    if (const auto& popups = GuiManager::instance()->shotPopupController; popups && popups->shotPopup)
        popups->shotPopup->ClearParticles();
    GUIManager::instance()->SetActivePersistent(Top_HUD_InGameView::DescribedType(), false);
    SoundManager::instance()->PauseSoundBack();
    SoundManager::instance()->PauseAllZombieMoveSound();
    if (const auto bullet = FlyingBulletSound()) bullet->Pause();
    GameDirector::Events().HandleEvent(StopSoundEvent{});
    SetupUI();
}

void PauseGameUI::Hide() {
    OnShowUI().Raise(false);
    const auto& tuner = OptimizeController::Instance();
    if (!tuner || !DSystem::instance()) return;
    const DSystem& game = *DSystem::instance();
    // IGM is the paused battle, and ACTION_PHRASE the running one. If the battle goes on, OnBattleLoaded sets
    // its resolution again.
    const bool goesOn = !game.IsExitBattle && (game.gameCurState == GameState::GAME_STATE_IGM ||
                                               game.gameCurState == GameState::GAME_STATE_ACTION_PHRASE);
    if (goesOn)
        tuner->OnBattleLoaded();
    else
        tuner->OnBattleEnded();
}

void PauseGameUI::SetupUI() {
    const MissionType type = DSystem::instance()->missiontype();
    const bool isTower = type == MissionType::Extreme, isFarm = type == MissionType::FarmMode,
               isRaid = type == MissionType::RaidBoss_QZ2;
    // Only missions of the campaign have this line. An empty label would still take up its space.
    txtDifficulty->SetActive(!isTower && !isFarm && !isRaid);
    if (isRaid || isFarm) return txtScene->SetText(CapitalsOf(isFarm ? BattleTexts::kFarm : kRaidText));
    const BattleConfig* battle = DSystem::instance()->GetCurBattleSelect();
    if (!battle) return;
    const PositionConfig* place =
        ConfigManager::instance()->configPosition()->GetConfigByID(battle->idPosition);
    _mapTxt = place ? CapitalsOf(place->nameIDAtPos) : "";
    txtScene->SetText("{0} {1} - {2}", DUtil::GetString(isTower ? SharedText::kFloor : SharedText::kMission),
                      isTower ? TowerInfoView::CurTower() : battle->battleInfoID, _mapTxt);
    txtDifficulty->SetText(BattleTexts::DifficultyLine(battle->difficultInfo));
}

void PauseGameUI::OnButtonResumeClick() {
    DSystem& game = *DSystem::instance();
    PlayPauseClick();
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    GuiManager::instance()->Show(GuiManager::instance()->mainUIController);
    GUIManager::instance()->SetActivePersistent(Top_HUD_InGameView::DescribedType(), true);
    game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
    SoundManager::instance()->SetEnableSoundBG();  // the music plays again, unless it is switched off
    SoundManager::instance()->ResumeAllZombieMoveSound();
    if (const auto bullet = FlyingBulletSound()) bullet->Resume();
    if (game.player) game.player->bulletController->isChangeBulletNum = true;  // the HUD draws the count anew
    GameDirector::Events().HandleEvent(SoundChangeEvent{.SoundBg = game.userData->isEnableSoundBG(),
                                                        .SoundEffect = game.userData->isEnableSoundEffect(),
                                                        .Resume = true});
}

void PauseGameUI::OnButtonSettingClick() {
    PlayPauseClick();
    GUIManager::instance()->ShowView<Screen_SettingInGameView>();
}

void PauseGameUI::OnButtonExitClick() {
    PlayPauseClick();
    if (DTutorialManager::isTutorialPlay || QZ2TutorialController::IsRunning())
        return DMessageBox::instance()->ShowCustom(
            DMessageType::Information, DUtil::GetString(kNoticeTitleText),
            DUtil::GetString(SharedText::kNotDuringIntroduction), {}, {}, /*showCloseBtn=*/true);
    // The battle may be won already: the boss is falling, or only his escort is left. The player then gets
    // his win and isn't asked whether he wants to give up.
    if (ControlResult::HasWon()) {
        OnButtonResumeClick();
        return Gameplay::instance()->DoWin();
    }
    AskAboutLoss(DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kGiveUpText),
                 [self = engine::Ref(this)] { self->Exit(); });
}

// The battle counts as lost, but without the result screen: the map opens at once, and there is no reward.
void PauseGameUI::Exit() {
    DSystem& game = *DSystem::instance();
    const int battle = Gameplay::instance()->currBattle->battleInfoID;
    game.IsExitBattle = true;
    ReportAbandon(game);
    EndBattle();
    BattleStatistics::CountAchievements();
    if (game.MissionTypeChallangeMode()) {
        MainQuestHelper::PushMissionFail(battle);
        game.crtPassedMissionId = battle;  // nothing reads this yet
    }
    game.SetInfoFCP(game.missiontype(), battle, /*won=*/false);  // nothing reads this yet
    game.isHoldPauseButton = false;  // the pause button works again in the next battle
    game.player->Clear();
    BattleStatistics::ResetScore();
    game.GunDamageRecord.clear();  // the damage of each gun in this battle
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    game.StopRecordFps();
}

void PauseGameUI::EndBattle() {
    DSystem& game = *DSystem::instance();
    // Fire or a skill may still kill the last enemies. The battle must not be won after the player has given
    // up.
    game.DecideOutcome(/*won=*/false);
    Gameplay::instance()->playingLastShotSniperStep = -1;    // ends the film of a sniper's last shot
    game.curTimeScale = TimeScaleManager::DefaultTimeScale;  // nothing reads this yet
    if (game.sniperBullet) game.sniperBullet->SetActive(false);
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
    TimeScaleManager::SetTimeScale(1);
    game.endBattle = true;
    if (const auto& counter = GuiManager::instance()->comboController; counter && counter->combo)
        counter->combo->EndCombo();
    SoundManager::instance()->StopSoundBack();
    SoundManager::instance()->PauseAllZombieMoveSound();
    game.player->gun->isEndBattle = true;
    Gameplay::instance()->StopAllRoutines();
    game.player->StopAllRoutines();
    game.player->bulletController->ReAddBullet();  // bullets left in the clips go back to the stock
    game.SaveGameLocal();
    game.SwitchState(GameState::GAME_STATE_LOADING_MAP);
}

}  // namespace Orvale
