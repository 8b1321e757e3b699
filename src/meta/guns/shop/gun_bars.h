#pragma once

namespace Orvale {

struct ItemConfig;
struct WeaponSkinRecord;

// What the shop promises of a gun in a skin, at the player's level and with the buffs of the guns he owns.
struct GunBars {
    struct Value {
        double own = 0;
        double bySkin = 0;  // of the damage also the booster's share; of the reload time below 0
        double Total() const { return own + bySkin; }
    };

    static GunBars Of(const ItemConfig& gun, const WeaponSkinRecord* skin);  // none: its own look

    Value damage, clip, shotsPerMinute, reloadSeconds;
};

}  // namespace Orvale
