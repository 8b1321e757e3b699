/*
 * Shows one dialog for two warnings and acts on the answer by the warning shown last. Both Show
 * methods go through Open, which stores the type, and the yes and no buttons read it to choose
 * between closing, the gun shop and the battle.
 */
#include "unused/ui/screens/mission/enter_battle_warning.h"

#include "game/helpers/game_text.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(EnterBattleWarning, lbTitle, lbCaption, lbYes, lbNo, Show, ShowWarningDownload, OnBtnYes, OnBtnNo,
         OnBtnBack, OnBtnBackOnly)

void EnterBattleWarning::Open(WarningType type, int caption) {
    warningtype = type;
    Object().SetActive(true);
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(caption);
}

void EnterBattleWarning::Show(int gunId) {
    _gunid = gunId;
    Open(WarningType::Power, 5263);
    lbYes->SetTextId(5264);
    lbNo->SetText(DUtil::GetString("Upgrade gun", false));
}

void EnterBattleWarning::ShowWarningDownload() {
    Open(WarningType::Download, 5580);
    // The button labelled YES runs OnBtnNo, which for this type enters the battle; the one
    // labelled NO just closes.
    lbNo->SetText("YES");
    lbYes->SetText("NO");
}

void EnterBattleWarning::OnBtnYes() {
    Hide();
    if (warningtype == WarningType::Power) GuiManager::instance()->BattleEquipmentEnterBattle();
}

void EnterBattleWarning::OnBtnNo() {
    Hide();
    GuiManager& screens = *GuiManager::instance();
    warningtype == WarningType::Power ? screens.ShowWeaponShop(_gunid, false)
                                      : screens.BattleEquipmentEnterBattle();
}

}  // namespace Orvale
