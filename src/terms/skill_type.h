#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The visible effects that special abilities and skills leave on enemies and on the ground.
DESCRIBED_ENUM(Skill_Type, int, None = 0, Fire = 1, Ice = 2, Lightning = 3, FireEnvir = 4,
               FireMiniGrenade = 5, FireSpecal = 6, OnFire1 = 7, OnFire2 = 8, OnFire3 = 9, Toxic = 10,
               FireRocketLauncher = 11, FireRocketLauncherMini = 12, WildLotus = 13, WildLotusExplode = 14,
               DecimatorExplode = 15, VirusExplode = 16, DroneExplode = 17, Hades = 18, Zeus = 19,
               ZeusChain = 20, Firework = 21, BeerRush = 22, Boat = 23, SunShine = 24, Trapper = 25,
               Bomb = 26, Lava = 27, DeathRose = 28, FireRaidboss = 29, CrystalFire = 30,
               CrystalElectric = 31, CrystalFreeze = 32, BoneCorpse = 33, PrismaFire = 34,
               PrismaElectric = 35, PrismaFreeze = 36)

// The steps of such an effect. The table ConfigSkillSpAbEff names the template to show for each step.
DESCRIBED_ENUM(StepSkill, int, None = 0, Step1 = 1, Step2 = 2, Step3 = 3, Step4 = 4, Step5 = 5, Step6 = 6)

}  // namespace Orvale
