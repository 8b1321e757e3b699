#pragma once

#include <string>

#include "engine/core/enum_info.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// The guns, by the ids that tables and saved files know them by.
DESCRIBED_ENUM(GUNID, int, MP5 = 1, M1911 = 2, Magnum = 3, P90 = 4, FlameThrower = 5, XM1014 = 7, Minigun = 8,
               M3S90 = 9, AK47 = 10, M249 = 11, AC12 = 12, MGL = 13, Laser = 14, McMilanCS5 = 15,
               SoundBreaker = 16, Sniper_AWM = 17, Crossbow_001 = 18, RocketLauncher = 19, M4A1 = 20,
               MultiRayLaser = 21, ChainSaw = 22, BrokenThor = 23, SmokingHorizon = 24, Blaster = 25,
               Vulcan = 26, Bee = 27, Pinwheel = 28, StaticBow = 29)

// What all code knows of the guns without a table.
struct GunInfos {
    // The materials of a gun's model by its picture name, separated by ";". Those of a skin have "_" and its
    // name added.
    static const engine::OrderedMap<std::string, std::string> gunMaterialDefine;
};

}  // namespace Orvale
