#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The panel of the endless mode, which is gone. It shows what its template holds.
class EndlessProcessUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateWave(int) {}

private:
    engine::Ref<engine::Label> lbWave, lbNumOfGold, lbNumOfCash;
    engine::Ref<engine::SceneObject> grRewardFirst, goRewardGold, goRewardCash, goRewardBox;
};

}  // namespace Orvale
