#pragma once

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// How a kind of booster appears, in the supply box and on its badge.
struct BoosterLook {
    static const BoosterLook& Of(BoosterType kind);
    static void ShowBonus(engine::Label& label, float share);  // "+12%"

    const char* picture;
    int name, levelUpText;
};

}  // namespace Orvale
