#pragma once

#include <string>

#include "engine/core/enum_info.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// The ids of the guns. Tables and saved files contain these numbers.
DESCRIBED_ENUM(GUNID, int, MP5 = 1, M1911 = 2, Magnum = 3, P90 = 4, FlameThrower = 5, XM1014 = 7, Minigun = 8,
               M3S90 = 9, AK47 = 10, M249 = 11, AC12 = 12, MGL = 13, Laser = 14, McMilanCS5 = 15,
               SoundBreaker = 16, Sniper_AWM = 17, Crossbow_001 = 18, RocketLauncher = 19, M4A1 = 20,
               MultiRayLaser = 21, ChainSaw = 22, BrokenThor = 23, SmokingHorizon = 24, Blaster = 25,
               Vulcan = 26, Bee = 27, Pinwheel = 28, StaticBow = 29)

// Facts about the guns that are in no table.
struct GunInfos {
    // The names of the materials of each gun's model, separated by ";". The key is the gun's picture name.
    // The materials of a skin have the same names with "_" and the name of the skin at the end.
    static const engine::OrderedMap<std::string, std::string> gunMaterialDefine;

    // The names of the guns that players see.
    static constexpr std::string_view M1911 = "M1911", MP5 = "MP5", M3S90 = "M3S90", P90 = "P90",
                                      MAGNUM = "Magnum", XM1014 = "XM1014", AK47 = "AK47",
                                      FLAMETHROWER = "FlameThrower", McMILANCS5 = "Mc Milan CS5",
                                      M249 = "M249", LASER = "Laser", MINIGUN = "Minigun", MGL = "MGL",
                                      AC12 = "AC12", SOUNDBREAKER = "SoundBreaker",
                                      ROCKETLAUNCHER = "RocketLauncher", MULTIRAYLASER = "MultiRayLaser",
                                      ChainSaw = "ChainSaw", BROKENTHOR = "BrokenThor",
                                      SMOKINGHORIZON = "SmokingHorizon", BLASTER = "Blaster", BEE = "Bee",
                                      SNIPER = "Sniper", CROSSBOW001 = "Crossbow 001";
    // Turns a name from the server into the one that players see. Only a single gun has two different names.
    static std::string_view GetCorrectGunName(std::string_view fromServer) {
        return fromServer == "McMilanCS5" ? McMILANCS5 : fromServer;
    }

    // The first gun id with a special offer for cash.
    static constexpr int idGunBeginHaveSpecialCashOffer = 9;
    // The guns from the weakest to the strongest. Pinwheel and StaticBow are left out on purpose.
    static constexpr GUNID mapGunIds[] = {GUNID::M1911,          GUNID::MP5,
                                          GUNID::M3S90,          GUNID::P90,
                                          GUNID::Magnum,         GUNID::XM1014,
                                          GUNID::AK47,           GUNID::M4A1,
                                          GUNID::FlameThrower,   GUNID::McMilanCS5,
                                          GUNID::M249,           GUNID::Laser,
                                          GUNID::Minigun,        GUNID::MGL,
                                          GUNID::AC12,           GUNID::SoundBreaker,
                                          GUNID::RocketLauncher, GUNID::MultiRayLaser,
                                          GUNID::Sniper_AWM,     GUNID::ChainSaw,
                                          GUNID::BrokenThor,     GUNID::Blaster,
                                          GUNID::SmokingHorizon, GUNID::Vulcan,
                                          GUNID::Crossbow_001,   GUNID::Bee};
    // Whether the gun is Vulcan, Bee or Pinwheel.
    static constexpr bool UpHandGun(int gunId) {
        return GUNID{gunId} >= GUNID::Vulcan && GUNID{gunId} <= GUNID::Pinwheel;
    }
};

}  // namespace Orvale
