/*
 * Puts one yes-or-no dialog to two uses and acts by warningtype. The buttons are wired at
 * creation, each Show method sets the type and texts before the panel appears, and a click hides
 * the panel before the battle or the shop opens.
 */
#include "unused/ui/screens/mission/loadout/enter_battle_warning_ctrl.h"

#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(EnterBattleWarningCtrl, lbTitle, lbCaption, lbYes, lbNo, yesBtn, noBtn, backBtn)

void EnterBattleWarningCtrl::OnCreate() {
    yesBtn->SetClick([this] { OnBtnYes(); });
    noBtn->SetClick([this] { OnBtnNo(); });
    backBtn->SetClick([this] { OnBtnBack(); });
}

void EnterBattleWarningCtrl::Show(int gun) {
    warningtype = WarningType::Power;
    _gunid = gun;
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(5263);
    lbYes->SetTextId(5264);
    lbNo->SetText("Upgrade gun");
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::ShowWarningDownload() {
    warningtype = WarningType::Download;
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(5580);
    // Labels and handlers depend on each other: for a download, OnBtnNo enters the battle, so its
    // button has to read YES.
    lbNo->SetText("YES");
    lbYes->SetText("NO");
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::OnBtnYes() {
    Hide();
    if (warningtype == WarningType::Power) GuiManager::instance()->BattleEquipmentEnterBattle();
}

void EnterBattleWarningCtrl::OnBtnNo() {
    Hide();
    // The return keeps the Power case from reaching the battle below.
    if (warningtype == WarningType::Power) return GuiManager::instance()->ShowWeaponShop(_gunid, false);
    GuiManager::instance()->BattleEquipmentEnterBattle();
}

}  // namespace Orvale
