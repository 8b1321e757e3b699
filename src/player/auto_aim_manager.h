#pragma once

#include <vector>

#include "battle/fast_collider.h"

namespace Orvale {

class PlayerController;
struct UpgradeWeaponRecord;

// Finds the targets of the guns that aim by themselves: those of type AutoAim and rocket launchers. Ten times
// a second this class looks along the player's view, releases targets that have died or are hidden, and locks
// on to one more: weak points first, then the nearest. It also knows how far the shots of any gun reach.
class AutoAimManager {
public:
    using Target = engine::Ref<FastCollider>;
    DESCRIBED_NESTED_ENUM(AutoAimState, int, None = 0, SetTarget = 1, LockTarget = 2, ChangeTarget = 3)

    explicit AutoAimManager(PlayerController& player) : player(player) {}

    UpgradeWeaponRecord* gunConfigCur() const;                         // the values of the player's gun
    void UpdateTestLength(const UpgradeWeaponRecord* record);          // sets `lenghtTest` for this gun
    void DoSetTarget() { curAutoAimState = AutoAimState::SetTarget; }  // has no effect: see curAutoAimState
    void UpdateAutoAim();                                              // the work of each frame
    void VisibleAllTarget();  // releases all targets, and hides their marks on the HUD
    void Clear() { VisibleAllTarget(); }

    float lenghtTest = 250;                             // metres that shots reach
    AutoAimState curAutoAimState = AutoAimState::None;  // the HUD sets this state, but nothing reads it
    std::vector<Target> listTarget;                     // the locked targets, the oldest first

private:
    void Scan();
    void GatherAimable();  // fills `headParts` and `weakPoints`
    bool IsInSight(const FastCollider& target) const;
    void Lock(const Target& target);
    void Release(Target target);

    PlayerController& player;
    // What the last scan gathered. `headParts` holds everything that can be aimed at, not only heads: bodies,
    // weak points, thrown things, eggs and crystals. `weakPoints` repeats the weak points among them.
    std::vector<Target> headParts, weakPoints;
    float myTime = 0;  // seconds since the last scan
};

}  // namespace Orvale
