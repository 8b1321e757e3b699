#pragma once

namespace Orvale {

struct ItemConfig;
struct WeaponSkinRecord;

// What the shop promises of a gun in a skin, at the player's level: what a battle brings.
struct GunBars {
    struct Value {
        double own = 0;   // with the buffs of the guns he owns
        double more = 0;  // by the skin, cards and boosters; of the reload time below 0
        double Total() const { return own + more; }
    };

    static GunBars Of(const ItemConfig& gun, const WeaponSkinRecord* skin);  // none: its own look

    Value damage, clip, shotsPerMinute, reloadSeconds;
};

}  // namespace Orvale
