#pragma once

#include "unused/meta/spinner/control_timing_gift.h"

namespace Orvale {

// A gift on a reel whose border stays large until it is told.
class SupplyDepotItemCtrl : public ControlTimingGiftItem {
    DESCRIBED(ControlTimingGiftItem)
public:
    void OnGettingItem() { ScaleBorder(engine::Vec3::One() * 1.1f); }
    void FinishGettingItem() { ScaleBorder(mScale); }

private:
    void OnSceneStart() override;
    void ScaleBorder(engine::Vec3 scale);

    engine::Vec3 mScale = engine::Vec3::One();
};

}  // namespace Orvale
