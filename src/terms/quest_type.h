#pragma once

#include "engine/core/enum_info.h"

// What the player has to do for quests.
namespace Orvale {

// For main quests, which are switched off. "Conc" in a name means several enemies at once.
DESCRIBED_ENUM(QuestType, int, Payment = 1, Draw = 2, LuckyDraw = 3, FreeGold = 4, GunAcquired = 5, GunUp = 6,
               AmmoGun = 7, GameMoney = 8, TakeBattle = 9, WinBattle = 10, Rampage = 11, KillZombies = 12,
               Headshot = 13, Combo = 14, Accuracy = 15, ZombieArms = 16, ZombieLegs = 17,
               KillingZombie_Type = 18, KillingZombie_Type_Head = 19, KillingFree_ByGun = 20,
               KillingFree_ByGrenades = 21, KillingFree_Boss_Grenades = 22, BossKiller = 23, LordOfWard = 24,
               Reload = 25, ChangeGun = 26, UpgradeArmor = 27, RepairArmor = 28, Bonus = 29, ConsWin = 30,
               KillZombieInRageMode = 31, KillZombieByDrumExplosed = 32, FreezeZombie = 33,
               KillZombieConcByDrumExplosed = 34, FreezeZombieConc = 35, WinWithoutZombieAttacked = 36,
               HeadshotZBByGunId = 37, HeadshotPerBattle = 38, KillZombieConcByGenerades = 39,
               KillZB_LowHP = 40, MultiKillCount = 41, WinOnlyUseGrenades = 42, WinWithoutHeadShot = 43,
               WinOnlyHeadShot = 44, OneShotKillZBCount = 45, WinWithXXBullet = 46, UseBoostCount = 47,
               ShotOffShield = 48, ShotOffHat = 49, UseAID = 50, ReachMission = 51, VideoInCasino = 52,
               ReachLevel = 53, VideoX2Reward = 54, CashFromMission = 55, GoldFromMission = 56,
               UseGrenade = 57, LoginEvent = 58, PlayBattleScene = 59, HeadShotZombieType = 60,
               PlayEvent = 61, UpgradeFreeGun = 62, Revive = 63, RankUp = 64, KillingZombie_Type_Gun = 65,
               UpgradeGunToLevel = 66, ClearWaveByGun = 67, KillZombieInRageMode_Gun = 68,
               WinBattleAtTheFirstTime = 69, UseRage = 70, WinGunTrialMission = 71, PlayBattleEvent = 72,
               CompletedDailyQuest = 73, GetDropItemFromZombie = 74, ReachTierBP = 75, GunHeadkill = 76,
               ReloadInOneMission = 77, KillZombieWithSkill = 78, KillZombieModeEndless = 79,
               OpenBattlePassBox = 80, JoinSpinEvent = 81, BuyItemInStore = 82, ActiveMedal = 83,
               PlayRaidBoss = 84, PlayVideo = 85, ReachWaveEndlessMission = 86, ReachTopRaidBoss = 87,
               ReviveUseGold = 88, SpendGold = 89, SpendCash = 90, KillZombieHasHat = 91,
               KillZombieHasShield = 92, UseAIDWhenLessHalfHP = 93, KillZombieUseDoubleCrit = 94,
               ShotHat = 95, ShotShield = 96, KillZombieByGunEventTier = 97, GetGold = 98,
               KillZombieByHandEvent = 99)

// What the player has to do for daily quests.
DESCRIBED_ENUM(DailyQuestType, int, MakeGold = 1, BuyBulletInBattle = 2, KillZombieNoHeadshot = 3,
               KillZombieLeg = 4, KillZombieArm = 5, NoShootBeforeRage = 6, NoShootWhileRage = 7,
               EnterBattleWithSomeBullets = 8, EnterStore = 9, Recommend = 10, RepairArmor = 11,
               Critical = 12, BuyBulletInShop = 13, PlayGame = 14, Spin = 15, BurstZombie = 16,
               FreezeZombie = 17, OpenFreeBox = 18, RepairGun = 19, Multikill = 20, ContinuousWin = 21,
               WinHard = 22, WinNormal = 23, WinEasy = 24, MakeGoldFromCasino = 25, CompleteAnyMission = 26,
               NotLostHealth = 27, MultiHeadshot = 28, NotBuyBullet = 29, Megakill = 30, UseBoostDamage = 31,
               UseBoostFirerate = 32, UseBoostX2Money = 33, UseBoostX2Critical = 34, WinBattle = 35,
               PlayVideo = 36, KillBoss = 37, UpgradeGun = 38, UseGrenade = 39, RestoreHealth = 40,
               RestoreLife = 41, ShareAchievement = 42, WinWithoutHeadshot = 43, InviteFriend = 44,
               FreeGold = 45, UpRank = 46, KillZombies = 47, Headshot = 48, WinNightmare = 49, WinHell = 50,
               PlayMission = 51, PlayHijack = 52, PlayRaidboss = 53, Login = 54, CollectEventItem = 100)

// What the player has to do for the quests of events.
DESCRIBED_ENUM(EventQuestType, int, HeadshotEventZombies = 0, KillEventZombies = 1, Complete2EventQuest = 2,
               Destroy = 3, GetGoldInCasino = 4, Multikill = 5, RemoveHat = 6)

// The lists from which the quests of a day are chosen.
DESCRIBED_ENUM(DailyQuestDifficulty, int, DEFAULT = 0, EASY = 1, NORMAL = 2, HARD = 3, TOTAL = 4)

}  // namespace Orvale
