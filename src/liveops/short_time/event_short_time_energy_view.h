#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// The event's energy on the top bar. There is no energy yet, and no way to buy it.
class EventShortTimeEnergyView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static int CurEnergy() { return 0; }
    void OnBuyEnergyClick() {}

    int FakeEnergy = -1;  // shown in place of the true one

private:
    void OnFrame() override { Energy->SetText(FakeEnergy >= 0 ? FakeEnergy : CurEnergy()); }

    engine::Ref<engine::Label> Energy;
};

}  // namespace Orvale
