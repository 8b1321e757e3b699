#pragma once

#include "engine/ui/widgets.h"
#include "unused/ui/screens/hud/endless/fading_notice.h"

namespace Orvale {

// Tells of a boost that was won. It shows what its template holds.
class BoostBonus : public FadingNotice {
    DESCRIBED(FadingNotice)
    engine::Ref<engine::Label> lbWave, NumberLbl, NameLbl;
    engine::Ref<engine::Image> IconSprt;
};

}  // namespace Orvale
