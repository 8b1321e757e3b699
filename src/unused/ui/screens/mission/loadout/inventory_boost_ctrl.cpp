/*
 * Passes a click on a boost to the loadout screen given to Init; before that, a click just plays
 * the sound.
 */
#include "unused/ui/screens/mission/loadout/inventory_boost_ctrl.h"

#include "ui/game_director.h"
#include "unused/ui/screens/mission/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(InventoryBoostCtrl, button)

void InventoryBoostCtrl::OnCreate() {
    button->SetClick([this] {
        GameDirector::PlayBtnSound();
        InventoryClick();
    });
}

void InventoryBoostCtrl::Init(BattlePreparationView& screen) {
    battleEquip = screen;
    // The exchange returns the old flag, so the icon name is read once.
    if (!std::exchange(isInit, true)) InventoryBoostControl::Init();
}

void InventoryBoostCtrl::InventoryClick() {
    if (battleEquip) battleEquip->UpdateBoost(*this);
}

}  // namespace Orvale
