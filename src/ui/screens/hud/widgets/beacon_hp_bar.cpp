#include "ui/screens/hud/widgets/beacon_hp_bar.h"

#include <algorithm>

#include "game/game_hub.h"
#include "zombies/gear/protector.h"

namespace Orvale {

DESCRIBE(BeaconHpBar, hp, ap, progress, progressLbl)

void BeaconHpBar::OnEnable() {
    // Only battles of the type Pylon have beacons.
    if (GameHub::instance()->SubMissionType != SubMissionType::Pylon) Object().SetActive(false);
}

void BeaconHpBar::UpdateBeaconArmorBar(const Protector* protector) {
    if (protector) ap->SetValue(protector->ShownShare());
}

void BeaconHpBar::UpdateBossHeathBarV2(double currentHp, double totalHp, double oldHp, bool isStart) {
    currentHp = std::max(currentHp, 0.0);
    if (isStart || currentHp != oldHp)
        hp->SetValue(totalHp > 0 ? static_cast<float>(currentHp / totalHp) : 0);
}

void BeaconHpBar::UpdateBeaconProgress(float current, float total, float old, bool isStart) {
    current = std::max(current, 0.0f);
    if (!isStart && current == old) return;
    const float share = total > 0 ? current / total : 0;
    progressLbl->SetText("{0}%", engine::ToInt(share * 100));
    progress->SetValue(share);
}

}  // namespace Orvale
