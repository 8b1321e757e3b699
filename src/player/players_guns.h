#pragma once

namespace Orvale {

class PlayerController;
struct UpgradeWeaponRecord;

// The guns and skins that a player fights with. A team-mate in a squad raid brings his own, and a hologram
// has those of the player who sent it.
struct PlayersGuns {
    static UpgradeWeaponRecord* InSlot(const PlayerController& player, int slot);  // null for an empty slot
    static int SkinOf(const PlayerController& player, int gun);  // the number of the gun's skin (its look)
};

}  // namespace Orvale
