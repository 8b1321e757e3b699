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

    // Of the targets that a gun has locked on to.
    void DoSetTarget() {}
    void UpdateAutoAim() {}
    void VisibleAllTarget() {}
    void Clear() {}

private:
    PlayerController& player;
};

}  // namespace Orvale
