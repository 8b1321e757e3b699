#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The ways in which enemies attack. They decide which mark an attack leaves on the player's screen.
DESCRIBED_ENUM(AnimAttackType, int, None = 0, LeftHandDown = 1, LeftHandUp = 2, RightHandDown = 3,
               RightHandUp = 4, DogBite = 5, Knife1 = 6, Knife2 = 7, Gun1 = 8, Gun2 = 9, Throw_Poison = 10,
               RightHandStick = 11, ThrowStone = 12, RushAttack = 13, Lighting = 14, L_Knife = 15,
               R_Knife = 16, Piranhas = 17, Deer = 18, Gun = 19, Drill = 20, Crocodile = 21,
               BatonElectric = 22, TaserGun = 23, ZombieBlood = 24, WaitressClaw = 25, SharkBite = 26,
               LeftBoneDown = 27, LeftBoneUp = 28, RightBoneDown = 29, RightBoneUp = 30, NurseTentacle = 31,
               Bite = 32, ZombieBlood_Green = 33)

}  // namespace Orvale
