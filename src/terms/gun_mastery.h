#pragma once

#include <vector>

#include "terms/card_stat.h"
#include "terms/gun_id.h"

namespace Orvale {

// A card that increases the damage of a group of guns. It is unlocked when the player owns one of these guns.
// Owning BrokenThor also unlocks the card of its group, but this card does not make BrokenThor stronger.
struct GunMastery {
    int card;       // the id of the card
    CardStat stat;  // the effect of the card
    std::vector<GUNID> guns;
};

inline const GunMastery kGunMasteries[] = {
    {23,
     CardStat::IncreaseDamageGun1,
     {GUNID::Magnum, GUNID::P90, GUNID::FlameThrower, GUNID::XM1014, GUNID::AK47}},
    {24, CardStat::IncreaseDamageGun2, {GUNID::Minigun, GUNID::M249, GUNID::AC12, GUNID::MGL, GUNID::Laser}},
    {25,
     CardStat::IncreaseDamageGun3,
     {GUNID::RocketLauncher, GUNID::MultiRayLaser, GUNID::ChainSaw, GUNID::BrokenThor}},
    {26, CardStat::IncreaseDamageGun4, {GUNID::SmokingHorizon, GUNID::Blaster, GUNID::Vulcan}}};

}  // namespace Orvale
