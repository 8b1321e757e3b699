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

// The back key doesn't close the result. If nothing else handles the key, a short notice asks for patience.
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
    gui.Hide(gui.radaController);  // the radar
    if (hud) hud->VisibleAll(false);
    if (!game.isWin && game.missiontype() == MissionType::RaidBoss_QZ2) ShowRaidProgress();
    Gameplay::instance()->StopAllSpawnZombieCoroutine();

    // If the Outbreak (an event with a campaign of its own) has ended during this battle, the player is back
    // in the normal game. The battle must not count there, so it is marked as booked without being booked.
    if (game.missiontype() == MissionType::EventShortTime && !EventShortTimeController::IsInSpecialSpace()) {
        isBooked = true;
        return Close();
    }
    StartRoutine(DoCompleteBattle(idShow));
}

// After a win, the banner comes with the slow motion of the last enemy's fall. After a loss there is no slow
// motion: the banner comes after a second, and stays for three. After a lost raid, the result replaces the
// banner at once.
engine::Routine<> ControlResult::DoCompleteBattle(int pass) {
    constexpr float kUntilBanner = 1, kBannerStays = 3;  // seconds
    DSystem& game = *DSystem::instance();
    const auto hud = MainUIEvent::Current();
    if (game.isWin) {
        if (hud) hud->endMissionAnim->SlowMotionEndMission();
        // Gameplay::Win has opened this screen, and sets the battle's length only afterwards. The booking
        // needs it.
        co_await engine::NextFrame();
        BookBattle();  // before the slow motion, so that a player who quits the game during it keeps his win
        // `isEndSlowMotion` is true while the slow motion runs.
        while (hud && hud->endMissionAnim->isEndSlowMotion) co_await engine::NextFrame();
        game.isGameEnded = true;
    } else {
        game.isGameEnded = true;
        co_await engine::Seconds(kUntilBanner);
        if (hud) hud->endMissionAnim->PlayAnimEndMission();
        if (game.missiontype() != MissionType::RaidBoss_QZ2) co_await engine::Seconds(kBannerStays);
    }
    ClearBattlefield();
    // The result has been shown already. This can't happen today, as ShowMe only works once.
    if (pass != idShow) co_return;

    piggyBankEndBattle->Object().SetActive(true);
    piggyBankEndBattle->CheckPiggyBank();
    // The piggy bank has just changed. After a win, the battle was saved earlier, so the game is saved again.
    // After a loss, ShowMainResult books and saves the battle below.
    if (isBooked) game.SaveGameLocal();
    game.backupBattleType = static_cast<int>(game.missiontype());  // nothing reads this yet
    if (hud) hud->Object().SetActive(false);
    TimeScaleManager::ResumeTimeScale();
    // The result's music joins the last chord of the fanfare that came with the banner.
    constexpr float kUntilLastChord = 2;  // seconds
    Get<engine::SoundSource>()->PlayAfter(kUntilLastChord);
    ShowMainResult();
    if (game.isWin) {
        resultEffectTweenScaleTitle->ResetToBeginning();
        resultEffectTweenScaleTitle->SetEnabled(true);
    } else {
        resultEffectTweenAlphaTitle->PlayForward();
    }
}

// Removes numbers, cards and effects that would lie over the result. The camera stays on, because the
// battlefield is seen behind the result.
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
    btnQuitDelay = 2;  // the same as before, but it begins earlier, as TallySeconds is shorter
    btnVideoDelayWithVideo = 1;
    btnVideoDelayDefault = 2;
    for (const auto& tween : myTweenScales) tween->SkipDelay();
}

engine::Routine<> ControlResult::ShowBtnQuit(float delay) {
    co_await engine::Seconds(delay);
    groupExit->SetActive(true);
    DSystem::instance()->autoPlay().CheckNewAction();  // the bot may leave now
}

// ---- Going

bool ControlResult::WaitsForPlayer() const {
    return groupExit->IsActive() || panelBattleResult->WaitsForClaim();
}

void ControlResult::OnCloseClick() {
    if (isClosing) return;
    // Two clicks in the same frame count as one.
    const bool isSecondInFrame = frameCloseClick == engine::Time::Frame();
    frameCloseClick = engine::Time::Frame();
    if (isSecondInFrame) return;
    // An error in the card or the box must not keep the player on this screen.
    try {
        if (!ShowUnlockedCard()) PrepareClose();
    } catch (const std::exception& error) {
        engine::log::Error(std::string("--> result: the step after the result has failed: ") + error.what());
        Close();
    }
}

// Presents a new card. PrepareClose follows when the player closes the presentation. False if there is no new
// card.
bool ControlResult::ShowUnlockedCard() {
    const DSystem& game = *DSystem::instance();
    const bool isCampaign =
        game.missiontype() == MissionType::Normal || game.missiontype() == MissionType::EventShortTime;
    const auto goOn = [self = engine::Ref(this)] {
        if (self) self->PrepareClose();
        // Otherwise the result would flash up once more before the loading screen covers it.
        if (self && self->isClosing) self->content->SetActive(false);
    };
    return isCampaign && game.isWin && CardSystemController::ShowCardUnlockedAt(game.curBattleIDSelect, goOn);
}

// If the player has won a box, this only opens the box. His next click then closes the screen.
void ControlResult::PrepareClose() {
    BookBattle();
    Gameplay::instance()->Zombie_ZoomIn = nullptr;  // nothing sets it yet
    TrackEndBattle();
    if (rewardBox) return OpenRewardBox();
    TransitionManager::instance()->StopCheckCDNFadingTexture();  // has no effect today
    Close();
}

void ControlResult::OpenRewardBox() {
    const auto box = std::exchange(rewardBox, nullptr);
    OwedPrizes::HandOver(*owedBox);  // opens the popup with the box's cards
    if (const auto opened = CardSystemController::GetSpriteRGBA(box->boxImage + "_OPEN")) {
        reward2->icon->SetPicture(opened);
        rewardNew->ShowBoxReward(/*count=*/1, opened);
    }
}

void ControlResult::Close() {
    if (std::exchange(isClosing, true)) return;
    DSystem& game = *DSystem::instance();
    BookBattle();
    TrackEndBattle();
    ResetScore();
    game.GunDamageRecord.clear();               // the damage of each gun in this battle
    ++game.userData->playBattleTimePerSession;  // the number of battles since the game started
    StopAllRoutines();
    game.SwitchState(GameState::GAME_STATE_LOADING_MAP);
    txtQuit->SetTextId(SharedText::kLoadingResult);
    defeat->SayLoading();
    ReviveUI::isNeedPauseZB = false;  // enemies that appear may move again
    // A balance test of the developers goes on with its next battle.
    if (TestLevelDesignUGUI::IsRunning()) TestLevelDesignUGUI::instance()->FinishOne();
}

}  // namespace Orvale
