#pragma once

#include "unused/ui/screens/mission/loadout/equipped_boost_control.h"

namespace Orvale {

class BattlePreparationView;

// A boost's slot on the loadout screen.
class EquippedBoostCtrl : public EquippedBoostControl {
    DESCRIBED(EquippedBoostControl)
public:
    void Init(BattlePreparationView& screen);

    engine::Ref<BattlePreparationView> battleEquip;

private:
    void OnCreate() override;
};

}  // namespace Orvale
