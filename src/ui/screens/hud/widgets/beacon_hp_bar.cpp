#include "ui/screens/hud/widgets/beacon_hp_bar.h"

namespace Orvale {

DESCRIBE(BeaconHpBar, health, armour, charge)

void BeaconHpBar::UpdateBossHeathBarV2(double currentHp, double totalHp, double oldHp, bool isStart) {
    if (isStart || currentHp != oldHp)
        health->SetValue(totalHp > 0 ? static_cast<float>(currentHp / totalHp) : 0);
}

void BeaconHpBar::UpdateBeaconProgress(float current, float total, float old, bool isStart) {
    if (isStart || current != old) charge->SetValue(total > 0 ? current / total : 0);
}

}  // namespace Orvale
