#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The parts of enemies that can be hit. The values are flags, so that code can test for several parts at
// once. A single hit always has one part. Stone is a thing that an enemy throws, Enviroment an object of the
// scenery, and NonHit a part that takes no damage. Some kinds use a value for another part: for the enemy
// with two heads, LeftWing is the left head. LU to RD stand for left or right, and up or down.
DESCRIBED_ENUM(ZombiePart, int, None = 0, Head = 1, BodyUpper = 2, BodyBelow = 4, LeftArmUpper = 8,
               LeftArmBelow = 16, RightArmUpper = 32, RightArmBelow = 64, LeftLegUpper = 128,
               LeftLegBelow = 256, RightLegUpper = 512, RightLegBelow = 1024, Shield = 2048, Stone = 4096,
               Enviroment = 8192, Hat = 16384, Pumpkin = 32768, NonHit = 65536, Parasite = 131072,
               Special = 262144, LeftWing = 524288, RightWing = 1048576, Humvee_Door = 2097152,
               Humvee_Glass = 4194304, Humvee_Capo = 8388608, Humvee_Wheel = 16777216, Humvee_Body = 33554432,
               Humvee_Antenna = 67108864, Humvee_Turret = 134217728, RipperBossBud_LU = 268435456,
               RipperBossBud_LD = 536870912, RipperBossBud_RU = 1073741824, RipperBossBud_RD = -2147483648)
ENUM_FLAGS(ZombiePart)

}  // namespace Orvale
