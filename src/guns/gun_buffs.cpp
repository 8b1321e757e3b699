#include "guns/gun_buffs.h"

#include "guns/gun_controller.h"

namespace Orvale {

DESCRIBE(GunBuffs)

GunBuffs& GunBuffs::Of(GunController& gun) {
    const auto buffs = gun.Get<GunBuffs>();
    return buffs ? *buffs : *gun.Object().Add<GunBuffs>();
}

double GunBuffs::Product(const Factors& factors) {
    double product = 1;
    for (const auto& [source, factor] : factors) product *= factor;
    return product;
}

void GunBuffs::SetInterval(GunController& gun, std::string_view source, double interval) {
    Of(gun).intervals.insert_or_assign(std::string(source), interval);
    gun.UpdateFireRate(Interval(gun));
}

void GunBuffs::SetCriticals(GunController& gun, std::string_view source, double chance) {
    Of(gun).criticals.insert_or_assign(std::string(source), chance);
    gun.UpdateCriticalRate(static_cast<float>(Criticals(gun)));
}

void GunBuffs::SetDamage(GunController& gun, std::string_view source, double damage) {
    Of(gun).damage.insert_or_assign(std::string(source), damage);
    if (gun.gunConfig) gun.ReCalculateGunPower();
}

double GunBuffs::Interval(const GunController& gun) {
    const auto buffs = gun.Get<GunBuffs>();
    return buffs ? Product(buffs->intervals) : 1;
}
double GunBuffs::Criticals(const GunController& gun) {
    const auto buffs = gun.Get<GunBuffs>();
    return buffs ? Product(buffs->criticals) : 1;
}
double GunBuffs::Damage(const GunController& gun) {
    const auto buffs = gun.Get<GunBuffs>();
    return buffs ? Product(buffs->damage) : 1;
}

}  // namespace Orvale
