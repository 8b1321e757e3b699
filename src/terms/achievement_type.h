#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The achievements that the platform shows in its own list.
DESCRIBED_ENUM(AchievementName, int, FirstSpin = 0, ZombieHunter = 1, NewTerritory = 2, FirstBossDown = 3,
               SpitterTakenDown = 4, CrateSpecialist = 5, MissionComplete = 6, NoBulletsWasted = 7,
               TheSurvivor = 8, BulletStorm = 9, NeverGiveUp = 10, EscapeDeathsDoor = 11, StarterArsenal = 12,
               DiligentRookie = 13, HardWorkingPrivate = 14, PersistentVeteran = 15, WeaponCollector = 16,
               CardCollector = 17, SkinCollector = 18, DrawRareCard = 19, DrawLegendaryCard = 20,
               Explorer = 21)

// How an achievement is reached: with a single event, or by counting up to a number.
DESCRIBED_ENUM(AchievementType, int, Unlock = 0, Increasement = 1)

}  // namespace Orvale
