#pragma once

namespace Orvale {

struct UpgradeWeaponRecord;
struct WeaponSkinRecord;

// A gun's values with all that cards, boosters and its skin add. The battle and the shop's bars both ask
// here, so that the shop shows what the battle does. `boost` is the share that a booster adds, 0 without one.
// `skin` is the skin's index, 0 for none.
namespace GunInBattle {

double DamageOfCards(int gun, double damage);  // what the cards add to `damage`
double Damage(UpgradeWeaponRecord& gun, int skin, float boost);
int Clip(const UpgradeWeaponRecord& gun, int skin, float boost);
float ReloadSpeed(const WeaponSkinRecord* skin);  // 1 for the usual speed; `skin` may be null

}  // namespace GunInBattle
}  // namespace Orvale
