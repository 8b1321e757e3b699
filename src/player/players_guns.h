#pragma once

namespace Orvale {

class PlayerController;
struct UpgradeWeaponRecord;

// What a player fights with. The user's double has the user's guns, a team-mate of a squad raid brings his
// own.
struct PlayersGuns {
    static UpgradeWeaponRecord* InSlot(const PlayerController& player, int slot);  // none for an empty slot
    static int SkinOf(const PlayerController& player, int gun);
};

}  // namespace Orvale
