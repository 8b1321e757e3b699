#include "ui/screens/hud/main_ui_event.h"

#include "battle/cut_scenes/cut_scene_manager.h"
#include "effects/effect_pool_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/input/mouse_aim.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/text_field.h"
#include "engine/ui/touch_area.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/auto_aim_manager.h"
#include "player/bot_controller.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "tutorial/tutorial_mission1.h"
#include "tutorial/tutorial_mission2.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/back_hw_mine.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/hud/auto_target_crosshair.h"
#include "ui/screens/hud/beegun_crosshair.h"
#include "ui/screens/hud/fire_btn_event.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/mouse_and_keys.h"
#include "ui/screens/hud/target_panel.h"
#include "ui/screens/hud/widgets/auto_aim_panel.h"
#include "ui/screens/hud/widgets/battle_speed_ui.h"
#include "ui/screens/hud/widgets/beacon_hp_bar.h"
#include "ui/screens/hud/widgets/boss_hp.h"
#include "ui/screens/hud/widgets/boss_hp_raid_boss_qz2.h"
#include "ui/screens/hud/widgets/low_hp_level_detect.h"
#include "ui/screens/hud/widgets/segment_ring.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/top_bars.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Input;

namespace {
// The player has pressed the pause button on his way to the next place to fight from. The pause screen opens
// when he arrives.
engine::PerRun<bool> wantsPause;
}  // namespace

DESCRIBE(MainUIEvent,
         // The frame
         shown, controllUI, pauseBtn, backHWMine, fireButton, battleSpeed, hideObjsWhenCaptureUI,
         brokenThorArrows, smokingHorizonArrows, smokingHorizonCrosshair, endMissionAnim, lengthEff,
         lastfirerate,
         // Crosshair
         targetPanel, autoTargetCrosshair, beegunCrosshair, hitZombiePanel, killZombiePanel, hitShieldPanel,
         TargetAutoAim, targetADSPanel, reloadPanel, reloadImg, brokenThorOverheat,
         // The player's state
         playerBars, shieldRow, NewHPBar, NewShieldBar, gunPicIngame, clipRing, healthNumber, shieldNumber,
         bulletNum, clipSize, ListSymbol, LowHPPanel, tweenLowHPTip, tweenColorList, ColorDoubleClipSize,
         DoubleClipSizeEffect, HealthEffect, DoubleDamageEffect, DoubleCritChangeEffect, AddCritDamageEffect,
         effectBehitVenom, effectBehitToad,
         // How far the battle has come
         missionProgress, boss, bossDefeated, ProgressGroupObj, cashPos_FarmMode, killBar, Thumb,
         ScanningProgress, waveText, enemiesLeft, txt_CashValue_FarmMode, ScanningText, txt_CountDown,
         deltaFrameToFlash, redColor, whiteColor, oldBarGroup, bossHP_RaidBoss_QZ2, bossHP_FarmMode,
         MainProgress, SubProgress1, SubProgress2, beaconHpBar, uiParticle_FarmModeCash,
         farmModeCashSoundEffect,
         // Buttons
         howlGroup, HowlButton, btnChangeGun, HowlProgressBar, HowlEffect, powFireEffect, txt_HowlTime,
         blockHowl, FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights, btnSwitch,
         config360Angle, IGMBtnOnClick, ReloadBtnOnClick, ADSBtnOnClick, BtnChangeGunOnClick, BtnHowlOnClick,
         SwitchBtnOnClick, BtnPlayerSettingOnClick, BeginDisableFireEffect, DisableFireEffect)

engine::Ref<MainUIEvent> MainUIEvent::Current() {
    const auto controller = MainUIController::Instance();
    return controller ? controller->mainUIEvent : nullptr;
}

// The user's own player, his allies in a squad raid, and their holograms: doubles that some skins send into
// the battle.
std::vector<engine::Ref<PlayerController>> MainUIEvent::ActingPlayers() {
    auto players = GameHub::instance()->players;
    players.insert(players.end(), PlayerController::holograms->begin(), PlayerController::holograms->end());
    std::erase_if(players, [](const auto& player) { return !player || player->isPaused; });
    return players;
}

// ---- Coming and going

void MainUIEvent::Init() {
    playerCtrl = GameHub::instance()->player;
    AimArea->dragged.Add(this, &MainUIEvent::OnDrag);
    PauseGameUI::OnShowUI().Add(this, &MainUIEvent::OnShowUI);
}

void MainUIEvent::OnDisable() { PauseGameUI::OnShowUI().Remove(this, &MainUIEvent::OnShowUI); }

void MainUIEvent::OnSceneStart() {
    GameHub& system = *GameHub::instance();
    playerCtrl = system.player;
    if (!playerCtrl) return SetEnabled(false);  // `./look` draws the HUD without a battle
    system.players = {playerCtrl};
    for (const auto& bot : engine::FindAll<BotController>())
        if (!bot->isHologram) system.players.push_back(bot);
    // A battle begins with released triggers and without locked targets.
    playerCtrl->gun->SetTT();  // notes the time, as if the gun had just fired
    playerCtrl->firingData->isFireBtnPressed = false;
    playerCtrl->firingData->SetEnd();  // the gun may fire at once
    for (const auto& player : ActingPlayers()) {
        if (!player->autoAimManager) continue;
        player->autoAimManager->DoSetTarget();  // has no effect
        player->autoAimManager->Clear();
    }
    // These splashes are made now, so that the first one doesn't have to be loaded in the fight.
    for (const std::string& effect : {effectBehitVenom, effectBehitToad})
        if (!effect.empty()) EffectPoolManager::instance()->InitEff(effect, /*count=*/5, /*permanent=*/true);

    const bool isTower = system.missiontype() == MissionType::Extreme;  // each of its floors names one gun
    btnChangeGun->SetActive(system.userData->EquipedItems().size() > 1 && !isTower);
    btnSwitch->SetActive(HasTwoSides());
    battleSpeed->SetActive(true);  // the button only shows if the player can choose a speed
    ActivePlayerBar(false);
    endMissionAnim->SetDefault();
    // A gun calls these functions when the player takes it up. The first one was taken up before the HUD
    // existed.
    UpdatePicGun(playerCtrl->gun->gunID);
    UpdateGunTypeForPlayer(*playerCtrl);
}

void MainUIEvent::Show() {
    valueCurrentZombieDestroyed = 0;  // the kill bar fills anew from the left, also after a pause
    GameHub::instance()->isHoldPauseButton = false;
    *wantsPause = false;
    shown->SetAlpha(1);
    shown->SetBlocksTouches(true);
    pauseBtn->SetActive(true);
    SetCBD();
}

void MainUIEvent::Hide() {
    shown->SetAlpha(0);
    shown->SetBlocksTouches(false);
    pauseBtn->SetActive(false);
}

void MainUIEvent::VisibleAll(bool istrue) {
    shown->Object().SetLocalScale(istrue ? Vec3::One() : Vec3{});
    // A further bar at the top of the screen, which is empty so far.
    GUIManager::instance()->SetActivePersistent(Top_HUD_InGameView::DescribedType(), istrue);
}

void MainUIEvent::SetcontrollUIActive(bool val) { controllUI->SetActive(val); }

void MainUIEvent::UpdateAnchor() { engine::Canvas::LayoutSoon(); }

void MainUIEvent::HideObjsToCaptureUI() {
    for (const ObjectRef& object : hideObjsWhenCaptureUI) object->SetActive(false);
}

void MainUIEvent::ShowObjsWhenCompleteCaptureUI() {
    for (const ObjectRef& object : hideObjsWhenCaptureUI) object->SetActive(true);
}

// ---- A frame

void MainUIEvent::OnFrame() {
    const GameHub& system = *GameHub::instance();
    ReadKeys();
    if (!playerCtrl->isMoving && *wantsPause) {
        *wantsPause = false;
        IGMBtnOnClick();
    }
    backHWMine->SetEnabled(system.isGameStarted);  // the back key can pause the battle
    UpdateMissionProgress();
    const auto players = ActingPlayers();
    for (const auto& player : players)
        if (player->autoAimManager) player->autoAimManager->UpdateAutoAim();
    UpdateUserInterface();
    for (const auto& player : players)
        if (!player->gun->IsStopShoting) UpdatePlayerFireData(*player);  // unless he is kept from firing
    DrawQueuedTrails();
    ZombieEffect::instance()->Update();
    bulletindex = 0;
    UpdateCheckZombieDeadAtOneShot();
    UpdateCheckZombieDeadAtOneSkill();
    if (system.isGameStarted && !CutSceneManager::isPlayingCutScene() && !blockHowl) {
        UpdateHowlBar();
        UpdateCooldownHowlSkill();
        UpdateCooldownHowlActiveSkill();
    }
    UpdateCountdowns();
    FaceTarget();
}

// Lets the keyboard press the buttons on the screen, and a mouse that aims as well. The trigger can always be
// released, so that it never sticks.
void MainUIEvent::ReadKeys() {
    const bool isTyping = engine::TextField::IsTyping(), aims = engine::MouseAim::IsOn();
    const auto press = [this](const engine::Ref<engine::Button>& button) {
        if (TakesPress(*button)) button->Click();
    };
    for (const auto& [key, button] : Get<MouseAndKeys>()->keys)
        if (!isTyping && Input::KeyPressed(key)) press(button);
    if (aims && Input::Wheel().y != 0) press(btnChangeGun);
    if (aims && Input::KeyPressed(Input::kRightMouseButton)) press(BtnAimDownSights->Get<engine::Button>());

    const auto isDown = [](std::string_view key) { return Input::KeyPressed(key) || Input::KeyHeld(key); };
    // The key N fires. The mouse fires with its left button while it aims, and otherwise with its right one.
    const bool isDownNow =
        (!isTyping && isDown("N")) || isDown(aims ? engine::MouseAim::kLeftButton : Input::kRightMouseButton);
    const bool isPauseScreenUp = GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM;
    const bool counts = !isDownNow || TakesPress(*fireButton);  // whether the fire button can react now
    // A key that goes down while the controls are hidden is not noted yet. If the player still holds it when
    // the controls are back, he fires then. A press under the pause screen is noted without an effect.
    if (!counts && !isPauseScreenUp) return;
    const bool hasChanged = isFireKeyDown != isDownNow;
    isFireKeyDown = isDownNow;
    if (hasChanged && counts) fireButton->OnPress(isDownNow);
}

// In a pause, keys press no buttons. The exception is a button at which a lesson of the tutorial points: the
// lesson has stopped the game until the player presses this button.
bool MainUIEvent::TakesPress(const engine::Component& button) const {
    const bool isSeen = button.IsActive() && shown->Alpha() > 0 && shown->Object().LocalScale().x > 0;
    const bool isPaused =
        GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM || TimeScaleManager::TimeScale() == 0;
    return isSeen && (!isPaused || BattleLesson::AnyPointsAt(button.Object()));
}

// ---- The pause

bool MainUIEvent::CanPause() const {
    const GameHub& system = *GameHub::instance();
    // `isHoldPauseButton`: the battle is decided already.
    const bool isFighting = system.gameCurState == GameState::GAME_STATE_ACTION_PHRASE &&
                            system.isGameStarted && !system.isGameEnded && !system.isHoldPauseButton;
    const bool isInLesson =
        QZ2TutorialController::IsRunning() || TutorialMission1::IsRunning() || TutorialMission2::IsRunning();
    return IsActive() && isFighting && !isInLesson;
}

// The pause button. While the player walks to the next place, the pause has to wait (see `wantsPause`).
void MainUIEvent::IGMBtnOnClick() {
    if (!CanPause()) return;
    *wantsPause = playerCtrl->isMoving;
    if (*wantsPause) return;
    engine::log::Warning("--> pause: OnButtonPauseClick");  // only a note: nothing is wrong
    // GuiManager shows the older screens, such as the HUD, and GUIManager the newer ones.
    GuiManager::instance()->Hide(MainUIController::Instance());
    GUIManager::instance()->ShowView<Popup_PauseGameView>();
    GameHub::instance()->SwitchState(GameState::GAME_STATE_IGM);
}

void MainUIEvent::OnShowUI(bool isShow) {
    if (!playerCtrl || !playerCtrl->gun) return;
    GunController& gun = *playerCtrl->gun;
    // When the pause screen closes, the crosshair is set up again. If the gun reloads, the end of the reload
    // does this.
    if (!isShow && !gun.isReloading) ShowTargetPanel(/*delay=*/0, gun);
}

// ---- The end

// Called when the battle is won. Nothing reads what this function notes.
void MainUIEvent::SetLastHit() {
    if (lastHit != eLastHit::None) return;
    lastHit = eLastHit::Start;
    playerCtrl->gun->SetLastHit();
}

}  // namespace Orvale
