/*
 * Ties a boost slot to its loadout screen, turns it to suit its boost, and plays a sound on a
 * click where there is a button.
 */
#include "unused/ui/screens/mission/loadout/equipped_boost_ctrl.h"

#include "ui/game_director.h"
#include "unused/ui/screens/mission/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(EquippedBoostCtrl)

void EquippedBoostCtrl::OnCreate() {
    if (const auto button = Get<engine::Button>()) button->SetClick([] { GameDirector::PlayBtnSound(); });
}

void EquippedBoostCtrl::Init(BattlePreparationView& screen) {
    battleEquip = screen;
    ResetBoost();
}

}  // namespace Orvale
