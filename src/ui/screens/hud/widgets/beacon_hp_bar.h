#pragma once

#include "engine/ui/text_widget.h"
#include "ui/parts/my_progress_bar.h"

namespace Orvale {

class Protector;

// A beacon's health, armour and charge. No mission has a beacon yet.
class BeaconHpBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateBossHeathBarV2(double currentHp, double totalHp, double oldHp, bool isStart);
    void UpdateBeaconProgress(float current, float total, float old, bool isStart);
    void UpdateBeaconArmorBar(const Protector* protector);
    const engine::Ref<MyProgressBar>& TargetShowHp() const { return hp; }
    const engine::Ref<MyProgressBar>& TargetShowAp() const { return ap; }

private:
    void OnEnable() override;

    engine::Ref<MyProgressBar> hp, ap, progress;
    engine::Ref<engine::Label> progressLbl;
};

}  // namespace Orvale
