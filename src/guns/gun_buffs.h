#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// What makes a gun faster or stronger, or its critical hits likelier, for a while. Each source has a factor
// of its own, and their product holds, also after a reload and with another gun.
//
//     GunBuffs::SetInterval(gun, "Phoenix", 0.5f);  // half the time between two shots
class GunBuffs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Of the time between two shots, of the chance and of the damage. 1 ends it.
    static void SetInterval(GunController& gun, std::string_view source, double interval);
    static void SetCriticals(GunController& gun, std::string_view source, double chance);
    static void SetDamage(GunController& gun, std::string_view source, double damage);
    static double Interval(const GunController& gun);
    static double Criticals(const GunController& gun);
    static double Damage(const GunController& gun);

private:
    using Factors = std::map<std::string, double, std::less<>>;
    static GunBuffs& Of(GunController& gun);
    static double Product(const Factors& factors);

    Factors intervals, criticals, damage;
};

}  // namespace Orvale
