#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What one of the newer enemies holds, as its animator needs to know it. R_ and L_ are the right and the left
// hand.
DESCRIBED_ENUM(EquipmentState, int, None = 0, R_Suitcase = 1, L_Knife = 2, R_Knife = 3, Twin_Knives = 4,
               SkatingShoes = 5, R_TrafficSign = 6, L_Shield = 7, R_Taser = 8, Taser_Shield = 9, R_MP5 = 10,
               R_Drill = 11, R_LaboratoryContainer = 12, L_Speaker = 13, TrafficSign_Speaker = 14,
               L_Slab = 15)

}  // namespace Orvale
