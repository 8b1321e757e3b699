#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Tells at which mission the medals would open.
class MedalSystemComingSoonCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _lbUnlock;
};

}  // namespace Orvale
