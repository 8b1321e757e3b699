#include "debug/cheats/panel_cheat_buttons.h"

#include <limits>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/cheats_only.h"
#include "debug/cheats/fast_play.h"
#include "engine/data/settings_store.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(PanelCheatButtons, cheatPanel, cheatSelectGun, sprArrowExpandCheat, txtAuto, txtCard, txtCardPercent,
         txtCheatSkill, txtRaycast, txtDamage, BtnCheatWinOnClick, BtnCheatLoseOnClick, BtnAutoOnClick,
         BtnCheatCardOnClick, BtnCheatCardPercentOnClick, BtnCheatSkinOnClick, BtnCheatRaycastOnClick,
         BtnCheatDamageOnClick, BtnMinusOnClick, OnButtonCheatSelectGun, UpBtnOnClick, DownBtnOnClick,
         LeftBtnOnClick)

namespace {

PlayerController& CheatingPlayer() { return *DSystem::instance()->player; }

void ShowSwitch(engine::Button& button, char letter, bool isOn) {
    button.SetText(engine::Format("{0}-{1}", letter, isOn ? "ON" : "OFF"));
}

}  // namespace

void PanelCheatButtons::OnSceneStart() {
    if (AreCheatsOn()) SetCheatSelectGunEnable(engine::SettingsStore::GetInt(CheatManager::GUN_HUD, 1) > 0);
}

// The console and the loads change these switches too.
void PanelCheatButtons::OnFrame() {
    cheatPanel->SetActive(AreCheatsOn() && DSystem::instance()->isGameStarted &&
                          !DSystem::instance()->IsGameEnd());
    if (!cheatPanel->IsActiveSelf()) return;
    ShowSwitch(*txtAuto, 'A', CheatManager::Instance()->BotFights());
    ShowSwitch(*txtCard, 'C', CardSystemController::Instance()->IsCheat);
    ShowSwitch(*txtCheatSkill, 'S', FastPlay::IsCheatSkill());
    ShowSwitch(*txtRaycast, 'R', FastPlay::IsCheatRaycast());
    txtCardPercent->SetText(engine::Format("{0}%", CardSystemController::Instance()->CheatPercent));
    const int damage = FastPlay::CheatDamage();
    txtDamage->SetText(damage == FastPlay::kKillingDamage ? "D-MAX" : damage == 0 ? "D-1" : "D-DEFAULT");
}

// `Gameplay` shows the result, counts it for the offers and tells of the end.
void PanelCheatButtons::EndBattle(bool won) {
    if (!AreCheatsOn() || DSystem::instance()->IsOutcomeDecided()) return;
    won ? Gameplay::instance()->DoWin() : Gameplay::instance()->Lose();
    CheatingPlayer().StepRight();
}

void PanelCheatButtons::BtnAutoOnClick() {
    if (!AreCheatsOn()) return;
    CheatManager& cheats = *CheatManager::Instance();
    cheats.SetBotFights(!cheats.BotFights());
    if (!cheats.BotFights()) CheatingPlayer().gun->StopShotting();
}

void PanelCheatButtons::BtnCheatCardOnClick() {
    if (AreCheatsOn()) CardSystemController::Instance()->IsCheat = !CardSystemController::Instance()->IsCheat;
}

void PanelCheatButtons::BtnCheatCardPercentOnClick() {
    if (!AreCheatsOn()) return;
    float& percent = CardSystemController::Instance()->CheatPercent;
    percent = percent + 10 > 100 ? 0 : percent + 10;
}

void PanelCheatButtons::BtnCheatSkinOnClick() {
    if (!AreCheatsOn()) return;
    ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
    FastPlay::SetIsCheatSkill(!FastPlay::IsCheatSkill());
    GunController& gun = *CheatingPlayer().gun;
    gun.InitSkillParams(*gun.gunConfig, gun.skinIndex);
}

void PanelCheatButtons::BtnCheatRaycastOnClick() {
    if (AreCheatsOn()) FastPlay::SetIsCheatRaycast(!FastPlay::IsCheatRaycast());
}

void PanelCheatButtons::BtnCheatDamageOnClick() {
    const int damage = FastPlay::CheatDamage();
    if (AreCheatsOn())
        FastPlay::SetCheatDamage(damage == 1                          ? FastPlay::kKillingDamage
                                 : damage == FastPlay::kKillingDamage ? 0
                                                                      : 1);
}

void PanelCheatButtons::BtnMinusOnClick() {
    if (AreCheatsOn()) Gameplay::instance()->RemoveZombie();
}

void PanelCheatButtons::OnButtonCheatSelectGun() {
    if (AreCheatsOn()) SetCheatSelectGunEnable(!cheatSelectGun->IsActiveSelf());
}

void PanelCheatButtons::SetCheatSelectGunEnable(bool enable) {
    cheatSelectGun->SetActive(enable);
    sprArrowExpandCheat->SetLocalScale({enable ? 1.0f : -1.0f, 1, 1});
    engine::SettingsStore::SetInt(CheatManager::GUN_HUD, enable);
}

void PanelCheatButtons::UpBtnOnClick() {
    if (!AreCheatsOn()) return;
    DSystem::instance()->ClearDataLocal();
    CheatingPlayer().StepFoward();
}

void PanelCheatButtons::DownBtnOnClick() {
    if (AreCheatsOn()) CheatingPlayer().StepBack();
}

void PanelCheatButtons::LeftBtnOnClick() {
    if (!AreCheatsOn()) return;
    DSystem::instance()->SetIsWin(false);
    CheatingPlayer().StepLeft();
    DSystem::instance()->UpdateBattleResultForPromoTrigger(0, false);
}

}  // namespace Orvale
