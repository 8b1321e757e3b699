#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How an enemy enters the battle.
DESCRIBED_ENUM(AppearanceType, int, Normal = 0, ClimbUp = 1, Falldown = 2, Jump = 3, CreepOut = 4,
               Jump_Window_1 = 5, Jump_Window_2 = 6, Jump_Window_3 = 7, Jump_Window_4 = 8, Angry = 9,
               Jump_Tube = 10, Jump_Container = 11, Jump_Lancan = 12, JumpUp = 13, FallDown_Ragdoll = 14,
               Jump_Any_Height = 15, Broken_Ceiling = 16)

// The animation clip with which a classic enemy (`src/zombies/classic`) enters.
DESCRIBED_ENUM(AnimAppearType, int, None = 0, ClimbUp = 1, CreepOut = 2, FallDown = 3, JumpLeft = 4,
               JumpRight = 5, Jump_Window1 = 6, Jump_Window2 = 7, Jump_Window3 = 8, Jump_Window4 = 9,
               Jump = 10, Angry = 11, Jump_Tube = 12, Jump_Container = 13, Jump_Lancan = 14, JumpUp = 15,
               FallDown_Ragdoll = 16, JumpAnyHeight = 17, FallDownNew = 18)

}  // namespace Orvale
