#pragma once

namespace Orvale {

class PlayerController;
struct UpgradeWeaponRecord;

// How far a player's shots reach. No gun locks on to targets yet.
class AutoAimManager {
public:
    explicit AutoAimManager(PlayerController& player) : player(player) {}

    UpgradeWeaponRecord* gunConfigCur() const;
    void UpdateTestLength(const UpgradeWeaponRecord* record);
    float lenghtTest = 250;

private:
    PlayerController& player;
};

}  // namespace Orvale
