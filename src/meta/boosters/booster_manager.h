#pragma once

#include "terms/booster_type.h"

namespace Orvale {

// The boosters that the player takes into a battle. He can't get any yet.
class BoosterManager {
public:
    static float ActiveValue(BoosterType) { return 0; }  // what it adds, as a share; 0 without a charge
    static float GetValue(BoosterType) { return 0; }     // also when its last charge has just been spent
    static void Consume(BoosterType) {}
    // Spends a charge of each that he has.
    static void OnStartGame(bool& hasDamage, bool& hasAmmo) { hasDamage = hasAmmo = false; }
};

}  // namespace Orvale
