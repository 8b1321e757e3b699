#pragma once

namespace Orvale {

struct ItemConfig;
struct WeaponSkinRecord;

// The values that the gun shop shows for a gun with a certain skin, at the player's gun level. They are
// computed with the functions of the battle, so that the gun does in battle what the shop promises.
struct GunBars {
    struct Value {
        double own = 0;  // the gun's own value, with what the player's other guns add to it
        // What the skin, cards and boosters add. They shorten the reload time, so `more` is below 0 for it.
        double more = 0;
        double Total() const { return own + more; }
    };

    static GunBars Of(const ItemConfig& gun, const WeaponSkinRecord* skin);  // null: without a skin

    Value damage, clip, shotsPerMinute, reloadSeconds;
};

}  // namespace Orvale
