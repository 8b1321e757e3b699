#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the player pays with, or what else he has to do to get something. EST stands for the Outbreak, and ELO
// for the other live events.
DESCRIBED_ENUM(PriceType, int, Unknown = -1,
               PriceTypePay = 1,   // gold
               PriceTypeGame = 2,  // cash
               PriceCanNotBuy = 3, FreeOnCompleteMission = 4,
               PriceIAP = 5,  // real money
               TimePlayed = 6, ZombieKill = 7, UnlockAtTower = 8, RewardTowerPass = 9, RewardQuestPass = 10,
               WheelTicket = 11, Energy = 12, ELO_LuckyWheel = 13, EST_Coin = 14, EST_Token = 15,
               HijackTicket = 16, RaidBossTicket = 17, LuckySpinnerTicket = 18, ELO_WheelOfFortune = 19,
               ELO_ExchangeSpinCrystal = 20, VIPSubscription = 21)

}  // namespace Orvale
