#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The element or skill that hits or kills an enemy. It decides which animation he plays. Two values are no
// skills: SpecState is for an enemy who dies while he appears, climbs or jumps, and RunOutAmor for an enemy
// whose armour breaks. OnFire1 to OnFire3 are three ways to burn.
DESCRIBED_ENUM(AnimSkill, int, None = 0, Fire = 1, Ice = 2, Lightning = 3, SpecState = 4, FireMiniGrenade = 5,
               FireSpecal = 6, OnFire1 = 7, OnFire2 = 8, OnFire3 = 9, Butcher1 = 10, Butcher2 = 11,
               RunOutAmor = 12, Toxic = 13, WildLotusExplode = 14, Electric = 15, Venom = 16)

// How strong the hit is that an enemy's animation shows.
DESCRIBED_ENUM(AnimStrength, int, Normal = 0, NormalExplode = 1, Strong = 2, StrongExplode = 3)

}  // namespace Orvale
