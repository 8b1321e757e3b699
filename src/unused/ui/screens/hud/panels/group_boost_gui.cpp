/*
 * Shows and hides a panel of boost rows. The controller switches the panel on or off before it
 * passes the call on to GuiController. ShowMe also runs UpdateStatBoost, and the ShowBoost methods
 * hand a boost's number to ControlMapHelper to show its info.
 */
#include "unused/ui/screens/hud/panels/group_boost_gui.h"

#include "terms/boost_items.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(GroupBoostGui, lbDoubelCash, lbInfinityBullets, lbNoReload, lbUnbreakable, ShowBoostX2Gold,
         ShowBoostInfinityBullets, ShowBoostNoReload, ShowBoostUnbreakable)
DESCRIBE(GroupBoostController)

namespace {

void TellOfBoost(BoostItems boost) { ControlMapHelper::ShowBoostInfo(static_cast<int>(boost)); }

}  // namespace

void GroupBoostGui::ShowMe() {
    Object().SetActive(true);
    UpdateStatBoost();
}

void GroupBoostGui::UpdateStatBoost() {
    // The parent of each label is its row, so switching that off also hides whatever else the row
    // holds.
    for (const auto& label : {lbDoubelCash, lbInfinityBullets, lbNoReload, lbUnbreakable})
        label->Object().Parent()->SetActive(false);
}

void GroupBoostGui::ShowBoostX2Gold() { TellOfBoost(BoostItems::DoubleGold); }
void GroupBoostGui::ShowBoostInfinityBullets() { TellOfBoost(BoostItems::NoLimitBullet); }
void GroupBoostGui::ShowBoostNoReload() { TellOfBoost(BoostItems::NeverReload); }
void GroupBoostGui::ShowBoostUnbreakable() { TellOfBoost(BoostItems::NeverRepair); }

void GroupBoostController::Show(Params params) {
    guiObject->Get<GroupBoostGui>()->ShowMe();
    GuiController::Show(params);
}

void GroupBoostController::Hide(Params params) {
    guiObject->Get<GroupBoostGui>()->HideMe();
    GuiController::Hide(params);
}

}  // namespace Orvale
