#pragma once

#include <vector>

#include "battle/fast_collider.h"

namespace Orvale {

class PlayerController;
struct UpgradeWeaponRecord;

// How far a player's shots reach, and what a gun that aims by itself has locked on to. Ten times a second it
// looks along the view, lets go of what has died or hidden, and takes one more target: weak points first,
// then the nearest.
class AutoAimManager {
public:
    using Target = engine::Ref<FastCollider>;
    DESCRIBED_NESTED_ENUM(AutoAimState, int, None = 0, SetTarget = 1, LockTarget = 2, ChangeTarget = 3)

    explicit AutoAimManager(PlayerController& player) : player(player) {}

    UpgradeWeaponRecord* gunConfigCur() const;
    void UpdateTestLength(const UpgradeWeaponRecord* record);
    void DoSetTarget() { curAutoAimState = AutoAimState::SetTarget; }
    void UpdateAutoAim();
    void VisibleAllTarget();  // takes the marks off, and so lets go of all
    void Clear() { VisibleAllTarget(); }

    float lenghtTest = 250;
    AutoAimState curAutoAimState = AutoAimState::None;
    std::vector<Target> listTarget;  // in the order they were locked

private:
    void Scan();
    void GatherAimable();
    bool IsInSight(const FastCollider& target) const;
    void Lock(const Target& target);
    void Release(Target target);

    PlayerController& player;
    std::vector<Target> headParts, weakPoints;  // of the last scan
    float myTime = 0;                           // since then
};

}  // namespace Orvale
