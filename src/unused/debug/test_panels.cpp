/*
 * Backs test panels: one starts the battle again, one shows or hides parts of the scene and
 * switches sounds, and one feeds sliders into a gun's surface. The controllers open the panels,
 * and the one for the options first hands over the scene parts. Ticks in that panel take effect
 * only with its OK button, which also closes it.
 */
#include "unused/debug/test_panels.h"

#include "battle/gameplay.h"
#include "effects/my_rotation.h"
#include "effects/sound_manager.h"
#include "engine/render/material.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(UIReplay, OKBtn)
DESCRIBE(UIReplayControl)
DESCRIBE(UIShowHideModel, btnzombie, btnfence, btngun, btnwall, btnsoundeff, btnsoundbkg, OptionOKBtn)
DESCRIBE(UIShowHideModelControl, goAllZombie, goFence, goGun, goScene)
DESCRIBE(TestGun, MainGun, hSliderValue, floatShininess, floatReflection, TurnOffRotation)
DESCRIBE(CaptureUI, title, caption, screenshot_bg, screenshot, screenshot_HiQuality, loadingObj,
         isCaptureByTrigger)

void UIReplay::OKBtn() {
    ReplayClick();
    Object().SetActive(false);
}

void UIReplay::ReplayClick() {
    GameHub& game = *GameHub::instance();
    // Without a player nothing is replayed, yet OKBtn still closes the panel.
    if (!game.player) return;
    game.zombilePool->DeSpawnAll();
    Gameplay& battle = *Gameplay::instance();
    battle.InitBattleData();
    battle.InitZombieWaves();
    battle.StartInitBattle();
    // Cleared once the old zombies are gone and before the first wave, so the counts start from
    // nothing.
    battle.currZombieActive = battle.currZombieAlive = 0;
    game.player->Replay();
    battle.ShowGuiCooldown();  // the first wave
}

void UIReplayControl::Show(Params params) {
    guiObject->Get<UIReplay>()->Show();
    GuiController::Show(params);
}

void UIShowHideModel::OnSceneStart() {
    // The part toggles start ticked whatever the parts' real state, while the sound toggles below
    // follow the user's settings.
    for (const auto& toggle : {btnzombie, btnfence, btngun, btnwall}) toggle->SetOnSilently(true);
    btnsoundbkg->SetOnSilently(GameHub::instance()->userData->isEnableSoundBG());
    btnsoundeff->SetOnSilently(GameHub::instance()->userData->isEnableSoundEffect());
}

void UIShowHideModel::OptionOKBtn() {
    // A part that was never handed over is skipped.
    for (const auto& [part, toggle] :
         {std::pair(goAllZombie, btnzombie), {goFence, btnfence}, {goGun, btngun}, {goScene, btnwall}})
        if (part) part->SetActive(toggle->IsOn());
    GameHub& game = *GameHub::instance();
    // Stored before the call below, which is given no value of its own.
    game.userData->SetIsEnableSoundBG(btnsoundbkg->IsOn());
    SoundManager::instance()->SetEnableSoundBG();
    game.userData->SetIsEnableSoundEffect(btnsoundeff->IsOn());
    Object().SetActive(false);
    // With no player the panel just closes; otherwise the main interface and the action state come
    // back.
    if (!game.player) return;
    GuiManager::instance()->Show(GuiManager::instance()->mainUIController);
    game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
}

engine::Ref<engine::SceneObject> UIShowHideModelControl::Init() {
    // The panel must be made by the base class before it can take the four parts, because
    // OptionOKBtn works on the panel's own references.
    UIShowHideModel& panel = *PanelController::Init()->Get<UIShowHideModel>();
    panel.goAllZombie = goAllZombie;
    panel.goFence = goFence;
    panel.goGun = goGun;
    panel.goScene = goScene;
    return guiObject;
}

void UIShowHideModelControl::Show(Params params) {
    guiObject->Get<UIShowHideModel>()->Show();
    GuiController::Show(params);
}

void TestGun::TurnOffRotation() {
    // Switches both ways: a second call turns the rotation on again. Without a MyRotation nothing
    // happens.
    if (const auto spin = Get<MyRotation>()) spin->SetEnabled(!spin->IsEnabled());
}

void TestGun::OnFrame() {
    // One value becomes an opaque grey: 0.5 gives {0.5, 0.5, 0.5, 1}.
    const auto grey = [](const engine::Slider& slider) {
        return engine::Colour{slider.Value(), slider.Value(), slider.Value(), 1};
    };
    // Written on each frame, so other changes to these three values do not last.
    engine::Material& surface = MainGun->OwnMaterial();
    surface.Set("_Color", grey(*hSliderValue));
    surface.Set("_Shininess", floatShininess->Value());
    surface.Set("_ReflectColor", grey(*floatReflection));
}

}  // namespace Orvale
