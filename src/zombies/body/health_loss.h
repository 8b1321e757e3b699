#pragma once

#include "engine/math/vector.h"

namespace Orvale {

class ZombieBase;
enum class DamageType : int;

// The health that a hit takes, for the number above the enemy. Armour, weak points and heads make it another
// one than the hit was dealt with:
//
//     const HealthLoss loss(enemy);
//     enemy.BeHit(…);
//     loss.Show(dealt, DamageType::Fire, enemy.HeadPosition());
//
// What has shown its own number meanwhile, as the ice of a freezing bullet, is left out.
class HealthLoss {
public:
    explicit HealthLoss(ZombieBase& enemy);
    HealthLoss(const HealthLoss&) = delete;
    ~HealthLoss();

    // All that was dealt where it has killed him, and in a raid, where his bar fills up again.
    double Of(double dealt) const;
    void Show(double dealt, DamageType type, engine::Vec3 place, bool isMain = true) const;

    // The number reads `lost`, also for a headshot, whose numbers are raised elsewhere.
    static void Show(ZombieBase& enemy, double lost, DamageType type, engine::Vec3 place, bool isMain = true);

private:
    ZombieBase& enemy;
    const double before;
    mutable double alreadyShown = 0;
    const HealthLoss* const outer;  // of the hit that has led to this one
};

}  // namespace Orvale
