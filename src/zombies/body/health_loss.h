#pragma once

#include "engine/math/vector.h"

namespace Orvale {

class ZombieBase;
enum class DamageType : int;

// Measures how much health a hit really takes, for the number above the enemy. Because of armour, weak points
// and headshots, this can be more or less than the damage that was dealt:
//
//     const HealthLoss loss(enemy);
//     enemy.BeHit(…);
//     loss.Show(dealt, DamageType::Fire, enemy.HeadPosition());
//
// BeHit can cause further damage that shows a number of its own, for example the ice of a freezing bullet.
// The number of the first hit leaves this part out.
class HealthLoss {
public:
    explicit HealthLoss(ZombieBase& enemy);
    HealthLoss(const HealthLoss&) = delete;
    ~HealthLoss();

    // The number to show: the health that the enemy has lost since the constructor. It is all of `dealt` if
    // the hit has killed him, and for a raid boss, whose health bar fills up again and again.
    double Of(double dealt) const;
    // Shows Of(dealt). `isMain` is false for hits by other players than the one at this device.
    void Show(double dealt, DamageType type, engine::Vec3 place, bool isMain = true) const;

    // Shows exactly `lost`, for callers who know the number already.
    static void Show(ZombieBase& enemy, double lost, DamageType type, engine::Vec3 place, bool isMain = true);

private:
    ZombieBase& enemy;
    const double before;              // the enemy's health before the hit
    mutable double alreadyShown = 0;  // the part of the loss for which other numbers were shown
    const HealthLoss* const outer;    // measures the hit that has caused this one; null for a first hit
};

}  // namespace Orvale
