#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a newer enemy wears or carries. R_ stands for the right hand, and L_ for the left.
DESCRIBED_ENUM(EquipmentTypeNew, int, Hat_01 = 0, Hat_02 = 1, R_Suitcase = 2, L_Knife = 3, R_Knife = 4,
               SkatingShoes = 5, R_TrafficSign = 6, Helmet = 7, BulletproofVest = 8, L_Shield = 9,
               R_Taser = 10, R_MP5 = 11, R_Drill = 12, R_LaboratoryContainer = 13, L_Speaker = 14,
               R_MadGeniusBottle = 15, ZombieTwoHeads_Head = 16, L_Slab = 17)

}  // namespace Orvale
