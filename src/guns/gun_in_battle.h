#pragma once

namespace Orvale {

struct UpgradeWeaponRecord;
struct WeaponSkinRecord;

// What cards, boosters and a skin make of a gun. A battle fights with it, and the shop promises the same.
// `boost` is the share that a booster adds; a skin of 0 is none.
namespace GunInBattle {

double DamageOfCards(int gun, double damage);  // on top of it
double Damage(UpgradeWeaponRecord& gun, int skin, float boost);
int Clip(const UpgradeWeaponRecord& gun, int skin, float boost);
float ReloadSpeed(const WeaponSkinRecord* skin);

}  // namespace GunInBattle
}  // namespace Orvale
