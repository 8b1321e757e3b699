#pragma once

#include "unused/ui/screens/mission/loadout/inventory_boost_control.h"

namespace Orvale {

class BattlePreparationView;

// A boost that the player has, on the loadout screen.
class InventoryBoostCtrl : public InventoryBoostControl {
    DESCRIBED(InventoryBoostControl)
public:
    void Init(BattlePreparationView& screen);
    void InventoryClick();

    engine::Ref<BattlePreparationView> battleEquip;

private:
    void OnCreate() override;

    engine::Ref<engine::Button> button;
    bool isInit = false;
};

}  // namespace Orvale
