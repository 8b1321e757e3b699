#pragma once

#include "engine/core/enum_info.h"
#include "terms/model_lod.h"

namespace Orvale {

// Which parts of his body an enemy has lost. Legs means both legs, and Hands both hands. `End` is the number
// of values before it.
DESCRIBED_ENUM(ModelStatus, int, Full = 0, RightLeg = 1, LeftLeg = 2, Legs = 3, RightHand = 4,
               RightLeg_RightHand = 5, LeftLeg_RightHand = 6, Legs_RightHand = 7, RightLeg_LeftHand = 8,
               LeftLeg_LeftHand = 9, Legs_LeftHand = 10, LeftHand = 11, RightLeg_Hands = 12,
               LeftLeg_Hands = 13, Head = 14, RightLeg_Head = 15, LeftLeg_Head = 16, Legs_Head = 17,
               RightHand_Head = 18, RightLeg_RightHand_Head = 19, LeftLeg_RightHand_Head = 20,
               LeftHand_Head = 21, RightLeg_LeftHand_Head = 22, LeftLeg_LeftHand_Head = 23, Hands_Head = 24,
               Hands = 25, Uppper_Body = 26, Lower_Body = 27, Only_Body = 28, End = 29)

// The parts of an enemy's body that can be cut off, and then fly away.
DESCRIBED_ENUM(Zombie5Part, int, Head = 1, HandL = 2, HandR = 3, LegL = 4, LegR = 5, End = 6)

}  // namespace Orvale
