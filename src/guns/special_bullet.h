#pragma once

#include <optional>

namespace Orvale {

class ZombieBase;
enum class DamageType : int;

// What the ammunition in the gun makes of a hit. There is no special ammunition yet, so all of it is neutral.
struct SpecialBullet {
    static const SpecialBullet& None() {
        static constexpr SpecialBullet neutral;
        return neutral;
    }
    void Reset() { *this = {}; }
    std::optional<DamageType> ShownDamageType() const { return {}; }
    void CheckDebuff(ZombieBase&, DamageType) const {}

    float HealthDmgRate = 1, ArmorDmgRate = 1, EnergyShieldDmgRate = 1;
    bool isSpecialBulletActive = false;
};

}  // namespace Orvale
