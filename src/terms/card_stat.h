#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The moment at which the effect of a card begins. This is only a note in the card's table: the card acts
// where the code of the battle asks for it (docs/cards.md).
DESCRIBED_ENUM(CardActiveTime, int, Always = 0, ActiveAfterReload = 1, ActiveBeforeGetHit = 2,
               ActiveAfterGetHit = 3, ActiveAfterHeadShoot = 4, FirstTimeShoot = 5, ActiveAfterDie = 6,
               ActiveAfterShootZombie = 7)

// The effect of a card: a value that the card increases, or something that it does. The classes in
// `src/meta/cards/battle` explain the second kind.
DESCRIBED_ENUM(CardStat, int, FireRate = 0, Power = 1, ClipSize = 2, CritRate = 3, CashInMainMission = 4,
               CashInTower = 5, CashInBoss = 6, GoldInQuest = 7, Dodged = 8, GravityField = 9,
               BodyShield = 10, ShieldUp = 11, HealHP = 12, DoubleClipSize = 13, DoubleDamageInClipSize = 14,
               PushNearByZombieAway = 15, StrikeRandomZombie = 16, PowerFirstBullet = 17, ReflectZombie = 18,
               ExplosiveHead = 19, ElectricShot = 20, DoubleCritChangeInClipSize = 21, FireWall = 22,
               SlowTime = 23, IncreaseDamageGun1 = 24, IncreaseDamageGun2 = 25, IncreaseDamageGun3 = 26,
               IncreaseDamageGun4 = 27, AddCritDamageInClipSize = 28, Revival = 29, UltraRocket = 30,
               IceBullet = 31)

}  // namespace Orvale
