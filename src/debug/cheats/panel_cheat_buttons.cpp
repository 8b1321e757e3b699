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

// For example "A-ON".
void ShowSwitch(engine::Button& button, char letter, bool isOn) {
    button.SetText(engine::Format("{0}-{1}", letter, isOn ? "ON" : "OFF"));
}

// The damage button goes from the gun's own damage to deadly hits, then to a damage of 1, and back.
int NextDamageMode(int mode) {
    if (mode == FastPlay::kUsualDamage) return FastPlay::kKillingDamage;
    if (mode == FastPlay::kKillingDamage) return FastPlay::kDamageOfOne;
    return FastPlay::kUsualDamage;
}

std::string_view NameOfDamageMode(int mode) {
    if (mode == FastPlay::kKillingDamage) return "D-MAX";
    return mode == FastPlay::kDamageOfOne ? "D-1" : "D-DEFAULT";
}

}  // namespace

void PanelCheatButtons::OnSceneStart() {
    if (AreCheatsOn()) SetCheatSelectGunEnable(engine::SettingsStore::GetInt(CheatManager::GUN_HUD, 1) > 0);
}

// Each frame shows all switches again, because the console and the start of a battle change them, too.
void PanelCheatButtons::OnFrame() {
    const bool isInBattle = DSystem::instance()->isGameStarted && !DSystem::instance()->IsGameEnd();
    cheatPanel->SetActive(AreCheatsOn() && isInBattle);
    if (!cheatPanel->IsActiveSelf()) return;
    ShowSwitch(*txtAuto, 'A', CheatManager::Instance()->BotFights());
    ShowSwitch(*txtCard, 'C', CardSystemController::Instance()->IsCheat);
    ShowSwitch(*txtCheatSkill, 'S', FastPlay::IsCheatSkill());
    ShowSwitch(*txtRaycast, 'R', FastPlay::IsCheatRaycast());
    txtCardPercent->SetText(engine::Format("{0}%", CardSystemController::Instance()->CheatPercent));
    txtDamage->SetText(NameOfDamageMode(FastPlay::CheatDamage()));
}

void PanelCheatButtons::EndBattle(bool won) {
    if (!AreCheatsOn() || DSystem::instance()->IsOutcomeDecided()) return;
    if (won)
        Gameplay::instance()->DoWin();
    else
        Gameplay::instance()->Lose();
    CheatingPlayer().StepRight();  // has an effect in a test scene only
}

void PanelCheatButtons::BtnAutoOnClick() {
    if (!AreCheatsOn()) return;
    CheatManager& cheats = *CheatManager::Instance();
    cheats.SetBotFights(!cheats.BotFights());
    if (!cheats.BotFights()) CheatingPlayer().gun->StopShotting();
}

// While this cheat is on, each card starts its skill with the same probability, `CheatPercent`.
void PanelCheatButtons::BtnCheatCardOnClick() {
    if (!AreCheatsOn()) return;
    bool& isOn = CardSystemController::Instance()->IsCheat;
    isOn = !isOn;
}

// Raises the percentage by 10. After 100 comes 0.
void PanelCheatButtons::BtnCheatCardPercentOnClick() {
    constexpr float kStep = 10;
    if (!AreCheatsOn()) return;
    float& percent = CardSystemController::Instance()->CheatPercent;
    percent = percent + kStep > 100 ? 0 : percent + kStep;
}

void PanelCheatButtons::BtnCheatSkinOnClick() {
    if (!AreCheatsOn()) return;
    // The table's rows are read with the cheat's value, so the table has to be loaded again.
    ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
    FastPlay::SetIsCheatSkill(!FastPlay::IsCheatSkill());
    GunController& gun = *CheatingPlayer().gun;
    gun.InitSkillParams(*gun.gunConfig, gun.skinIndex);
}

void PanelCheatButtons::BtnCheatRaycastOnClick() {
    if (AreCheatsOn()) FastPlay::SetIsCheatRaycast(!FastPlay::IsCheatRaycast());
}

void PanelCheatButtons::BtnCheatDamageOnClick() {
    if (AreCheatsOn()) FastPlay::SetCheatDamage(NextDamageMode(FastPlay::CheatDamage()));
}

void PanelCheatButtons::BtnMinusOnClick() {
    if (AreCheatsOn()) Gameplay::instance()->RemoveZombie();
}

void PanelCheatButtons::OnButtonCheatSelectGun() {
    if (AreCheatsOn()) SetCheatSelectGunEnable(!cheatSelectGun->IsActiveSelf());
}

void PanelCheatButtons::SetCheatSelectGunEnable(bool enable) {
    cheatSelectGun->SetActive(enable);
    const float facing = enable ? 1 : -1;  // -1 mirrors the arrow
    sprArrowExpandCheat->SetLocalScale({facing, 1, 1});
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
    DSystem::instance()->SetIsWin(false);  // the call decides nothing: the battle goes on
    CheatingPlayer().StepLeft();
    constexpr int kAnyMission = 0;  // the function ignores the mission's number
    DSystem::instance()->UpdateBattleResultForPromoTrigger(kAnyMission, /*won=*/false);
}

}  // namespace Orvale
