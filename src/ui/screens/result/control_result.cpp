#include "ui/screens/result/control_result.h"

#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "core/event_manager.h"
#include "debug/bot/player_auto_play.h"
#include "debug/harness/test_level_design_ugui.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/helpers/game_text.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/transition_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "terms/shared_text.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/parts/my_tween.h"
#include "ui/parts/tween_animation.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "ui/screens/hud/overlays/show_token_drop.h"
#include "ui/screens/hud/revive_ui.h"
#include "ui/screens/result/defeat.h"
#include "ui/screens/result/end_battle_item_alignment.h"
#include "ui/screens/result/hijack_detail.h"
#include "ui/screens/result/panel_battle_result.h"
#include "ui/screens/result/piggy_bank_end_battle.h"
#include "ui/screens/result/reward_end_battle_ui.h"

namespace Orvale {

DESCRIBE(ControlResult, content, dimming, panelBattleResult, txtTittle, colorFailMission,
         colorCompleteMission, txtLevel, txtLevelValue, txtDifficulty, txtZombieKill, txtHeadshotCount,
         txtHeadshotRate, txtAccuracy, txtSurvivalDuration, mainDetail, hijackDetail, txtRewardedAds,
         totalReward, reward1, reward2, coins, rewardNew, groupExit, txtQuit, defeat, tweenScaleTxtQuit,
         resultEffectTweenScaleTitle, resultEffectTweenAlphaTitle, resultEffectParticle, txtRaidBossProgress,
         particleRaidBossProgress, piggyBankEndBattle, myTweenScales, rewardCash, rewardGold, OnCloseClick,
         OnClickSpeedUp, Close, GetWatchVideoRewardClick, OnVIPClick)

namespace {
constexpr int kTouchToContinueText = 61400;
}

void ControlResult::Init() {
    Instance = this;
    resultEffectTweenScaleTitle->finished.Add(this, &ControlResult::FinishScaleTitle);
    txtQuit->SetTextId(kTouchToContinueText);
}

void ControlResult::OnSceneStart() { DSystem::battleState = DSystem::BattleState::END; }

void ControlResult::OnFrame() {
    if (engine::Input::BackPressed() && DSystem::instance()->listBtnBack.empty() &&
        !GuiManager::instance()->CheckOnWorldMap())
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
}

// ---- Coming

void ControlResult::ShowMe() {
    if (std::exchange(isEndBattle, true)) return;
    DSystem& game = *DSystem::instance();
    GuiManager& gui = *GuiManager::instance();
    const auto hud = MainUIEvent::Current();

    for (const auto& player : game.players)
        if (player) player->Clear();
    if (hud) hud->StopGunAnimation();
    SoundManager::instance()->StopSoundBack();
    SoundManager::instance()->PauseAllZombieMoveSound();
    DSystem::Events().HandleEvent(GameEndEvent{});

    content->SetActive(false);
    panelBattleResult->Object().SetActive(false);
    piggyBankEndBattle->Object().SetActive(false);
    gui.Hide(gui.radaController);
    if (hud) hud->VisibleAll(false);
    if (!game.isWin && game.missiontype() == MissionType::RaidBoss_QZ2) ShowRaidProgress();
    Gameplay::instance()->StopAllSpawnZombieCoroutine();

    if (game.missiontype() == MissionType::EventShortTime && !EventShortTimeController::IsInSpecialSpace()) {
        isBooked = true;  // the event is over, and its battle must not count in the normal game
        return Close();
    }
    StartRoutine(DoCompleteBattle(idShow));
}

engine::Routine<> ControlResult::DoCompleteBattle(int pass) {
    DSystem& game = *DSystem::instance();
    const auto hud = MainUIEvent::Current();
    if (game.isWin) {
        if (hud) hud->endMissionAnim->SlowMotionEndMission();
        // Gameplay::Win has called this, and notes the battle's length only now.
        co_await engine::NextFrame();
        BookBattle();  // whoever leaves while the film runs has won
        while (hud && hud->endMissionAnim->isEndSlowMotion) co_await engine::NextFrame();
        game.isGameEnded = true;
    } else {
        game.isGameEnded = true;
        co_await engine::Seconds(1);
        if (hud) hud->endMissionAnim->PlayAnimEndMission();
        if (game.missiontype() != MissionType::RaidBoss_QZ2) co_await engine::Seconds(3);
    }
    ClearBattlefield();
    if (pass != idShow) co_return;

    piggyBankEndBattle->Object().SetActive(true);
    piggyBankEndBattle->CheckPiggyBank();
    if (isBooked) game.SaveGameLocal();
    game.backupBattleType = static_cast<int>(game.missiontype());
    if (hud) hud->Object().SetActive(false);
    TimeScaleManager::ResumeTimeScale();
    constexpr float kToLastChord = 2;  // of the fanfare that came with the banner
    Get<engine::SoundSource>()->PlayAfter(kToLastChord);
    ShowMainResult();
    if (game.isWin) {
        resultEffectTweenScaleTitle->ResetToBeginning();
        resultEffectTweenScaleTitle->SetEnabled(true);
    } else {
        resultEffectTweenAlphaTitle->PlayForward();
    }
}

// The camera stays on: the battlefield is the screen's backdrop.
void ControlResult::ClearBattlefield() {
    const GuiManager& gui = *GuiManager::instance();
    Gameplay::instance()->PauseAllZombie();
    if (const auto film = FallFilm::Current()) film->End();
    if (const auto cards = CardSystemController::Instance()) cards->DespawnAll();
    gui.showDamageController->DespawnAll();
    gui.showTokenDropController->DespawnAll();
    if (const auto& hurts = gui.playerBehitController->playerBehit) hurts->StopAll();
    DSystem::Events().HandleEvent(OnBattleEndEvent{});
}

void ControlResult::FinishScaleTitle() { resultEffectParticle->Play(); }

void ControlResult::OnClickSpeedUp() {
    thresHold = 0.1f;
    btnQuitDelay = 2;
    btnVideoDelayWithVideo = 1;
    btnVideoDelayDefault = 2;
    for (const auto& tween : myTweenScales) tween->SkipDelay();
}

engine::Routine<> ControlResult::ShowBtnQuit(float delay) {
    co_await engine::Seconds(delay);
    groupExit->SetActive(true);
    DSystem::instance()->autoPlay().CheckNewAction();
}

// ---- Going

bool ControlResult::WaitsForPlayer() const {
    return groupExit->IsActive() || panelBattleResult->WaitsForClaim();
}

void ControlResult::OnCloseClick() {
    if (isClosing || std::exchange(frameCloseClick, engine::Time::Frame()) == engine::Time::Frame()) return;
    try {
        if (!ShowUnlockedCard()) PrepareClose();
    } catch (const std::exception& error) {
        engine::log::Error(std::string("--> result: the step after the result has failed: ") + error.what());
        Close();
    }
}

bool ControlResult::ShowUnlockedCard() {
    const DSystem& game = *DSystem::instance();
    const bool isCampaign =
        game.missiontype() == MissionType::Normal || game.missiontype() == MissionType::EventShortTime;
    const auto goOn = [self = engine::Ref(this)] {
        if (self) self->PrepareClose();
        if (self && self->isClosing) self->content->SetActive(false);  // it would flash up before the load
    };
    return isCampaign && game.isWin && CardSystemController::ShowCardUnlockedAt(game.curBattleIDSelect, goOn);
}

void ControlResult::PrepareClose() {
    BookBattle();
    Gameplay::instance()->Zombie_ZoomIn = nullptr;
    TrackEndBattle();
    if (rewardBox) return OpenRewardBox();
    TransitionManager::instance()->StopCheckCDNFadingTexture();
    Close();
}

void ControlResult::OpenRewardBox() {
    const auto box = std::exchange(rewardBox, nullptr);
    OwedPrizes::HandOver(*owedBox);
    if (const auto opened = CardSystemController::GetSpriteRGBA(box->boxImage + "_OPEN")) {
        reward2->icon->SetPicture(opened);
        rewardNew->ShowBoxReward(1, opened);
    }
}

void ControlResult::Close() {
    if (std::exchange(isClosing, true)) return;
    DSystem& game = *DSystem::instance();
    BookBattle();
    TrackEndBattle();
    ResetScore();
    game.GunDamageRecord.clear();
    ++game.userData->playBattleTimePerSession;
    StopAllRoutines();
    game.SwitchState(GameState::GAME_STATE_LOADING_MAP);
    txtQuit->SetTextId(SharedText::kLoadingResult);
    defeat->SayLoading();
    ReviveUI::isNeedPauseZB = false;
    if (TestLevelDesignUGUI::IsRunning()) TestLevelDesignUGUI::instance()->FinishOne();
}

}  // namespace Orvale
