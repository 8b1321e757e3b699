#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the achievements inside the game count. These achievements are switched off. Those of the platform are
// in achievement_type.h. RB stands for raid boss, and BP for battle pass.
DESCRIBED_ENUM(Achievement2Type, int, None = 0, KillZomie = 1, KillBoss = 2, OwnGun = 3, UpgradeGun = 4,
               VisitMap = 5, WinMap = 6, VisitRB = 7, WinRaidRB = 8, HeadShot = 9, CollectArm = 10,
               CollectLeg = 11, Win = 12, ShotBullet = 13, ReachRank = 14, Reload = 15, Rage = 16,
               PyloNoDam = 17, RemoveHat = 18, RemoveShield = 19, WinBonus = 20, EggAutoHatched = 21,
               EggBroken = 22, OwnDrone = 23, UpgradeDrone = 24, ActivateDrone = 25, VisitEndless = 26,
               ReachEndlessWave = 27, PlayEndlessWave = 28, RageEndless = 29, VisitBP = 30, ReachTierBP = 31,
               UseGrenade = 32, UseAidKit = 33, UseBoost = 34, OpenEndlessReward = 35, EnjoyBP = 36,
               WinHeadShot = 37, WinHealth = 38, WinGrenade = 39, WinAidKit = 40, WinRevive = 41)

// What has to happen before the game shows an achievement.
DESCRIBED_ENUM(Achievement2UnlockCond, int, None = 0, WorldMap = 1, Rank = 2, MissionTypeOnWM = 3, SeeHat = 4,
               SeeShield = 5, IconBP = 6, PermanentBoost = 7)

}  // namespace Orvale
