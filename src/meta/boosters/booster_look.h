#pragma once

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// The picture and the texts of a kind of booster. The supply box and the booster's badge show them.
struct BoosterLook {
    static const BoosterLook& Of(BoosterType kind);
    static void ShowBonus(engine::Label& label, float share);  // 0.12 becomes "+12%"

    const char* picture;
    int name, levelUpText;  // ids of texts
};

}  // namespace Orvale
