#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kind of a battle. Some kinds have another name for players: Normal is a mission of the campaign,
// Extreme a floor of the tower, FarmMode the hijack, EventShortTime the Outbreak, RaidBoss the squad raid,
// and RaidBoss_QZ2 the daily raid. Endless and AR are older modes that the game doesn't use now.
DESCRIBED_ENUM(MissionType, int,
               None = -1,  // as the argument of a function: the kind of the current mission
               Normal = 0, Trial = 1, Endless = 2, Challenge = 3, Sniper = 4, AR = 5, Frankenstein = 6,
               CrossbowEventTrialTarget = 7, CrossbowEventTrialZombie = 8, CrossbowEventTrialBullseye = 9,
               TrialMissionEvent = 10, RaidBoss = 11, TrialSkin = 12, TrialSpecialGun = 13, Extreme = 14,
               CashMission = 15, P2P = 16, SideMission = 17, RaidBoss_QZ2 = 18, EventShortTime = 19,
               FarmMode = 20, Bonus = 1000)

// Pylon is a battle with beacons that the player has to defend.
DESCRIBED_ENUM(SubMissionType, int, None = 1, Pylon = 2)

// An additional rule of a battle. The table of battles names it in the column `type`.
//     PLEASURE_FROM_PAIN    only hits on the head hurt the boss, all others heal him
//     THE_CURSED_BOND       each shot costs the player health, and a reload heals him
//     OVER_NURTURED         the player's health grows by itself, and he dies of too much
//     INTOXICATED           the less health the player has, the faster he fires
//     WHY_WE_CARRY_2_GUNS   shots and reloads of the Pinwheel don't move the view
// The other rules change nothing.
DESCRIBED_ENUM(SpecialMissionType, int, NONE = 0, TELEPATHY_OF_PAIN = 1, PLEASURE_FROM_PAIN = 2,
               TIT_FOR_TAT = 3, THE_CURSED_BOND = 4, OVER_NURTURED = 5, ACCELERATED_BULLETS = 6,
               INTOXICATED = 7, WHY_WE_CARRY_2_GUNS = 8, COUNT = 9)

}  // namespace Orvale
