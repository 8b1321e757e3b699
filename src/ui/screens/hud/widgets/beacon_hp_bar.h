#pragma once

#include "engine/ui/text_widget.h"
#include "ui/parts/my_progress_bar.h"

namespace Orvale {

class Protector;

// The bars for a beacon, which the player has to defend until it is charged: its health, its armour and its
// charge. No mission has a beacon yet.
class BeaconHpBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the beacon's health; bosses play no part, in spite of the name. If `currentHp` is still `oldHp`,
    // this only has an effect with `isStart`.
    void UpdateBossHeathBarV2(double currentHp, double totalHp, double oldHp, bool isStart);
    // Shows the beacon's charge in the same way.
    void UpdateBeaconProgress(float current, float total, float old, bool isStart);
    void UpdateBeaconArmorBar(const Protector* protector);
    // The bars for health and armour, at which damage numbers appear.
    const engine::Ref<MyProgressBar>& TargetShowHp() const { return hp; }
    const engine::Ref<MyProgressBar>& TargetShowAp() const { return ap; }

private:
    void OnEnable() override;

    engine::Ref<MyProgressBar> hp, ap, progress;  // health, armour and charge
    engine::Ref<engine::Label> progressLbl;
};

}  // namespace Orvale
