#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// Skills and cards that make a gun faster or stronger for a while, or its critical hits likelier, set a
// factor here under a name of their own. The factors of all sources are multiplied. They stay after a reload,
// and when the player changes his gun.
//
//     GunBuffs::SetInterval(gun, "Phoenix", 0.5f);  // half the time between two shots
class GunBuffs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The factors apply to the time between two shots, to the chance of a critical hit, and to the damage.
    // A source sets 1 to end its buff.
    static void SetInterval(GunController& gun, std::string_view source, double interval);
    static void SetCriticals(GunController& gun, std::string_view source, double chance);
    static void SetDamage(GunController& gun, std::string_view source, double damage);
    // The products of all sources.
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
