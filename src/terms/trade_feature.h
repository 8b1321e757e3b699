#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Why the player's money changes. Analytics reports contain these names. ELO stands for the live events apart
// from the Outbreak, which is EventShortTime.
DESCRIBED_ENUM(TradeFeature, int, Unknown = 0, NewBattleResult = 1, ShopIAP = 2, Shop = 3, BuyGun = 4,
               UnlockGun = 5, BuySkin = 6, BuyAmmo = 7, Casino = 8, CasinoMilestone = 9, EventF1F2 = 10,
               EventBP = 11, EventBPLogin = 12, EventBPQuest = 13, EventNewHero = 14, EventMystery = 15,
               EventCrossbow = 16, EventBossChallenge = 17, EventBossChallengeLogin = 18,
               TrialMissionEvent = 19, SpecialOffer = 20, CashMission = 21, EndBattle = 22,
               BonusChallengeMode = 23, UpgradeWeapon = 24, UpgradeArmor = 25, RepairArmor = 26,
               RepairWeapon = 27, BuyBullets = 28, BuyDrone = 29, LuckyGift2DetroyEnvBattle = 30,
               SponsorTv = 31, DailyBonus = 32, FreeGold = 33, OfferWall = 34, VideoAds = 35,
               ProgressionPack = 36, LootBox = 37, Giftcode = 38, NotificationGift = 39, LevelUp = 40,
               DailyQuest = 41, MainQuest = 42, Respawn = 43, Mailbox = 44, Raidboss = 45, MedalSystem = 46,
               InBattle = 47, EquipPreBattle = 48, Expired = 49, TrialMission = 50, ModuleChest = 51,
               TechChest = 52, TechFusion = 53, BuyGunInShop = 54, BuySkinInShop = 55, SeasonPass = 56,
               P2PVault = 57, P2PSeasonReward = 58, LegacyCollection = 59, WeaponView = 60,
               OfferCampaign = 61, PiggyBank = 62, SaleOffEvent = 63, DroneGacha = 64, ZombieCategory = 65,
               SegmentOffer = 66, PopupPromotionPacks = 67, DialogTechOffer = 68, DialogPromoOffer = 69,
               DialogSpecialOffer = 70, StreetVendor = 71, DialogSkinOffer = 72, OneTimeOffer = 73,
               LuckyWheel = 74, GachaBox = 75, UpgradeCard = 76, GrowthFund = 77, EndBattle_Tower = 78,
               EndBattle_RaidBoss = 79, Cheat = 80, EventShortTime = 81, UpgradeRank = 82, BuyTier = 83,
               WheelTicket = 84, AFKReward = 85, BuyEnergy = 86, ELO_LuckyWheel = 87, SocialInteractive = 88,
               ELO_StepUpPurchase = 89, SpinMachine = 90, ELO_ExchangeSpin = 91, ELO_GachaBoxGunSkin = 92,
               EndBattle_Hijack = 93)

// The kind of money that changes, for the same reports.
DESCRIBED_ENUM(VirtualCurrency, int, GOLD = 0, CASH = 1, DIAMOND = 2, CONSUMABLE_ITEM = 3, OTHER = 4)

}  // namespace Orvale
