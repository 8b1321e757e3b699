/*
 * Fills the table that leads from a gun's picture name to the materials of its model.
 */
#include "terms/gun_id.h"

namespace Orvale {

// Keys can differ from the names in GUNID: Crossbow001 here is Crossbow_001 there. Sniper_AWM,
// Pinwheel and StaticBow have no entry, so a lookup must allow for a miss. AC12 alone lists two
// materials, AC12_Diff and Mat_EF_AC13.
const engine::OrderedMap<std::string, std::string> GunInfos::gunMaterialDefine = {
    {"M1911", "Guns_M1911_Tex00"},
    {"AC12", "AC12_Diff;Mat_EF_AC13"},
    {"AK47", "AK47_Diff"},
    {"FlameThrower", "Texture"},
    {"Laser", "Laser_Diff"},
    {"M249", "Guns_009_Tex00"},
    {"M3S90", "Guns_012_Tex00"},
    {"Magnum", "Guns_002_Tex00"},
    {"McMilanCS5", "McMilanCS5_Diff"},
    {"MGL", "MGL_Diff"},
    {"Minigun", "MiniGuns_0001"},
    {"MP5", "MP5_Diff"},
    {"P90", "P90_Diff"},
    {"SoundBreaker", "SoundBreaker_Diff"},
    {"XM1014", "Guns_011_Tex00"},
    {"M4A1", "Material_M4A1"},
    {"RocketLauncher", "Rocket_Launcher_Mat"},
    {"MultiRayLaser", "Multi_Ray_Laser_Mat"},
    {"ChainSaw", "sawchainMat"},
    {"Crossbow001", "Crossbow_Diff"},
    {"BrokenThor", "M_ThorGun"},
    {"Blaster", "BlasterMat"},
    {"SmokingHorizon", "M_Horizon_Gun"},
    {"Vulcan", "VulcanMat"},
    {"Bee", "BeeMat"},
};

}  // namespace Orvale
