#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Tells which bonuses medals give.
class MedalInfoHelpCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _lbFirst, _lbSecond, _lbThird, _lbTier;
};

}  // namespace Orvale
