// The methods of UpgradeWeaponRecord, the row of a gun and its level. They add to the row's own values what
// the gun's skin, the buffs of all owned guns and the player's cards give.

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "meta/cards/card_system_controller.h"
#include "terms/gun_id.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr int kSkinInUse = -1;  // stands for the skin that the gun wears now

int WornSkin(int gun, int skinindex) {
    return skinindex == kSkinInUse ? GunSkinManager::GetCurSkinIndex(gun) : skinindex;
}

const WeaponSkinRecord* SkinRow(int gun, int skinindex) {
    ConfigManager& tables = *ConfigManager::instance();
    return tables.configItemSkin()->GetSkinRecord(tables.configItem()->GetPicNameFromID(gun), skinindex);
}

// Developers can replace the bonuses of all skins by a list, DSystem::cheatGunBonus. These are the places in
// that list. Ice is not in it, so its place lies beyond the end.
enum class GunBonus { FireRate = 1, Clip = 2, Critical = 3, Penetration = 4, Accuracy = 5, Ice = 99 };

// What the skin's row says in `column`, or 0 without a skin.
template <class T>
float SkinBonus(int gun, int skinindex, T WeaponSkinRecord::*column, GunBonus which) {
    const auto place = static_cast<std::size_t>(which);
    const std::vector<float>& forced = DSystem::instance()->cheatGunBonus;
    if (BuildInfo::AllowsCheats() && place < forced.size()) return forced[place];
    const int worn = WornSkin(gun, skinindex);
    const WeaponSkinRecord* skin = worn > 0 ? SkinRow(gun, worn) : nullptr;
    return skin ? static_cast<float>(skin->*column) : 0;
}

float BuffOfOwnedGuns(GunSystem::Buff buff) { return GunSystem::instance()->GetBuffFromOwnGun()[buff]; }

// ---- Used by the expressions in skin_skill_getters.inc

const SkinSkills& SkillsOf(const UpgradeWeaponRecord& gun, int skinindex) {
    static const SkinSkills none;
    const SkinSkills* skin = gun.CurrentGunRecord(skinindex);
    return skin ? *skin : none;
}

constexpr float kLargest = std::numeric_limits<float>::max();

// `value` if the condition holds, else 0 or an empty list.
template <class T>
T If(bool holds, const T& value) {
    return holds ? value : T{};
}
template <class T>
T Positive(T value) {
    return std::max(value, T{});
}
// The probability of a skill in per cent. While the player tries a skin out, its skill always works, so that
// he gets to see it.
float SureOnTrial(float rate) { return rate > 0 && DSystem::IsInTrialSkinMode() ? 100 : Positive(rate); }

// Whether a developer has switched this skill on. With `forcedCheat` it is enough that cheats are on.
bool IsSkillCheated(std::string_view cheatName, bool forcedCheat) {
    const DSystem& system = *DSystem::instance();
    return BuildInfo::AllowsCheats() && system.isUseCheat &&
           (forcedCheat || IsOneOf(cheatName, system.listSkillCheat));
}

// Developers can switch a skill on by the name in `cheat`. The getter then returns `value`, whatever skin the
// gun wears.
struct CheatedValue {
    std::string_view cheat, getter;
    float value;
};
// clang-format off
constexpr CheatedValue kCheatedValues[] = {
    {"RoyalFlush", "RoyalFlushRate", 100}, {"RoyalFlush", "RoyalFlushDmgRate", 9},
    {"RoyalFlush", "RoyalFlushDelayMin", 9},
    {"BouncingBubble", "BouncingBubbleRate", 100}, {"BouncingBubble", "BouncingBubbleDmgRate", 8},
    {"BouncingBubble", "BouncingBubbleDelayMin", 9},
    {"WindWall", "WindWallRate", 100}, {"WindWall", "WindWallDmgRate", 7},
    {"WindWall", "WindWallDelayMin", 12},
    {"BloodSeeker", "BloodSeekerRate", 100}, {"BloodSeeker", "BloodSeekerDmgRate", 7},
    {"BloodSeeker", "BloodSeekerDelayMin", 12},
    {"UAVFireScout", "UAVFireScoutRate", 100}, {"UAVFireScout", "UAVFireScoutDmgRate", 7},
    {"UAVFireScout", "UAVFireScoutDelayMin", 12},
    {"HeartDrop", "HeartDropRate", 100}, {"HeartDrop", "HeartDropDmgRate", 9},
    {"HeartDrop", "HeartDropDelayMin", 9},
    {"HellBeckon", "HellBeckonRate", 100}, {"HellBeckon", "HellBeckonDmgRate", 9},
    {"HellBeckon", "HellBeckonDelayMin", 9},
    {"Spear", "SpearRate", 100}, {"Spear", "SpearDmgRate", 9}, {"Spear", "SpearDelayMin", 9},
    {"WhirlingSaw", "WhirlingSawRate", 100}, {"WhirlingSaw", "WhirlingSawDmgRate", 9},
    {"WhirlingSaw", "WhirlingSawDelayMin", 9},
    {"Shuriken", "ShurikenRate", 100}, {"Shuriken", "ShurikenDmgRate", 9},
    {"Shuriken", "ShurikenDelayMin", 9},
    {"SnowMan", "SnowManRate", 100}, {"SnowMan", "SnowManDmgRate", 9}, {"SnowMan", "SnowManDelayMin", 9},
    {"SnowMan", "SnowManOtherZombieDmgRate", 9},
    {"LuniSolar", "LuniSolarRate", 100}, {"LuniSolar", "LuniSolarDmgRate", 10},
    {"LuniSolar", "LuniSolarDelay", 9}, {"LuniSolar", "LunisolarBurnDmgRate", 10},
    {"LuniSolar", "LunisolarBurnInterval", 10}, {"LuniSolar", "LunisolarOtherZombieDamageRate", 10},
    {"Fruit", "FruitTypeRatio", 25}, {"Fruit", "FruitXDamageRate", 9}, {"Fruit", "FruitAffectedTime", 4},
    {"Fruit", "FruitDelayAppear", 5}, {"Fruit", "FruitExistDur", 7},
    {"Prism", "PrismXDamageRate", 0.2f}, {"Prism", "PrismDelayAppear", 5}, {"Prism", "PrismExistDur", 15},
    {"brutalbeast", "BrutalBeastXDamageRate", 4}, {"brutalbeast", "BrutalBeastXDamageRate_Second", 5},
    {"God", "GodRate", 1}, {"God", "GodDelayMin", 9}, {"God", "HadesDmgRate", 10}, {"God", "ZeusDmgRate", 12},
    {"God", "ZeusDmgDuration", 3},
    {"Phoenix", "PhoenixRate", 20}, {"Phoenix", "PhoenixDamageRate", 5}, {"Phoenix", "PhoenixTime", 5},
    {"Phoenix", "PhoenixDelay", 10}, {"Phoenix", "PhoenixFireRateIncrease", 5},
    {"Phoenix", "PhoenixCriticalRateIncrease", 5},
    {"Exa", "ExterminatusPremiumRate", 100}, {"Exa", "ExterminatusPremiumDmgRate", 9},
    {"Exa", "ExterminatusPremiumDelayMin", 10},
};
// clang-format on

// `value`, unless a developer has switched on a skill that replaces what this getter returns.
template <class T>
T UnlessCheated(std::string_view getter, T value) {
    if (!DSystem::instance()->isUseCheat) return value;
    for (const CheatedValue& row : kCheatedValues) {
        if (row.getter != getter || !IsSkillCheated(row.cheat, /*forcedCheat=*/false)) continue;
        constexpr int kElements = 4;  // the length of the list, if the getter returns a list
        if constexpr (std::is_arithmetic_v<T>)
            return static_cast<T>(row.value);
        else
            return T(kElements, row.value);
    }
    return value;
}

}  // namespace

// ---- Stats

std::uint16_t UpgradeWeaponRecord::clipSize(int skinindex) const {
    // No bonus changes the clips of these two guns.
    if (GUNID{idItem} == GUNID::Pinwheel || GUNID{idItem} == GUNID::StaticBow) return maxClip;
    const int extension = ToInt(SkinBonus(idItem, skinindex, &WeaponSkinRecord::clipSizeExt, GunBonus::Clip));
    const int byOwnedGuns = RoundToInt(BuffOfOwnedGuns(GunSystem::Buff::ClipSize) * maxClip);
    return static_cast<std::uint16_t>(maxClip + extension + byOwnedGuns);
}

// The chance of critical hits, in per cent. The first letter of the function's name is missing, and
// `fatalPercent` means critical hits, too.
float UpgradeWeaponRecord::riticalRate(int skinindex) {
    const float bonus =
        SkinBonus(idItem, skinindex, &WeaponSkinRecord::criticalRateBonus, GunBonus::Critical);
    CritFromGun = bonus * fatalPercent + fatalPercent;
    return CritFromGun;
}

// The milliseconds between two shots, so a bonus makes the result smaller.
std::uint16_t UpgradeWeaponRecord::fire_Rate(int skinindex, bool checkCardAwaken) {
    TotalBonusFireRate = SkinBonus(idItem, skinindex, &WeaponSkinRecord::fireRateBonus, GunBonus::FireRate);
    double byCards = CardSystemController::ActiveCard(CardStat::FireRate, /*inputValue=*/1);  // a share of 1
    const double awakened = checkCardAwaken ? CardSystemController::ActiveCardAwaken(CardStat::FireRate) : 0;
    if (awakened != 0) byCards *= awakened;
    const float byGuns = 1 + TotalBonusFireRate + BuffOfOwnedGuns(GunSystem::Buff::FireRate);
    return RoundToInt<std::uint16_t>(fireRate / (byCards + byGuns));
}

// The radius of the widest spread. A more accurate skin makes it smaller.
float UpgradeWeaponRecord::GetRaidus(int skinindex) const {
    const float bonus =
        SkinBonus(idItem, skinindex, &WeaponSkinRecord::accuracyRateBonus, GunBonus::Accuracy);
    DSystem::instance()->accuracyRate = Format("{0}", bonus);  // nothing reads this
    return std::trunc(Positive(radius - radius * bonus));
}

double UpgradeWeaponRecord::GetGunPower() const { return GunSystem::instance()->GetGunDamage(idItem); }

// The second argument, `ismain`, changes nothing.
double UpgradeWeaponRecord::GetDamage(int skinindex, bool, double damagebonus) {
    damage = GetGunPower();
    if (const WeaponSkinRecord* skin = SkinRow(idItem, WornSkin(idItem, skinindex)))
        damage += damage * skin->damageBonus;
    TotalBonusDamage = damage * damagebonus;
    return damage + TotalBonusDamage;
}

int UpgradeWeaponRecord::GetPenetrateLimit(int skinindex) const {
    return penetrateLimit +
           ToInt(SkinBonus(idItem, skinindex, &WeaponSkinRecord::penetrateBonus, GunBonus::Penetration));
}

float UpgradeWeaponRecord::GetIceBulletRate(int skinindex) const {
    return iceBulletRate + SkinBonus(idItem, skinindex, &WeaponSkinRecord::iceBulletRate, GunBonus::Ice);
}

// ---- Skills

const WeaponSkinExtendRecord* UpgradeWeaponRecord::CurrentGunRecord(int& skinindex) const {
    skinindex = WornSkin(idItem, skinindex);
    if (skinindex <= 0) return nullptr;
    ConfigManager& tables = *ConfigManager::instance();
    return tables.configItemSkinExtend()->GetSkinRecord(tables.configItem()->GetPicNameFromID(idItem),
                                                        skinindex);
}

// The included table has a GETTER for each skill value of a skin, and so defines a method for each of them.
#define GETTER(TYPE, NAME, VALUE)                            \
    TYPE UpgradeWeaponRecord::NAME(int skinindex) const {    \
        const SkinSkills& skin = SkillsOf(*this, skinindex); \
        return UnlessCheated<TYPE>(#NAME, VALUE);            \
    }
#include "config/tables/guns/skin_skill_getters.inc"

// What the next four functions return while developers try a skill out.
constexpr float kCheatedRate = 100, kCheatedDmgRate = 10, kCheatedDelayMin = 6, kCheatedOtherValue = 8;

float UpgradeWeaponRecord::GetRate(DamageType skillType, int skinindex, std::string_view cheatName,
                                   bool forcedCheat) const {
    if (IsSkillCheated(cheatName, forcedCheat)) return kCheatedRate;
    return Positive(SkillsOf(*this, skinindex).GetRate(skillType));
}

float UpgradeWeaponRecord::GetDmgRate(DamageType skillType, int skinindex, std::string_view cheatName,
                                      bool forcedCheat) const {
    if (IsSkillCheated(cheatName, forcedCheat)) return kCheatedDmgRate;
    return Positive(SkillsOf(*this, skinindex).GetDamageRate(skillType));
}

float UpgradeWeaponRecord::GetDelayMin(DamageType skillType, int skinindex, std::string_view cheatName,
                                       bool forcedCheat) const {
    if (IsSkillCheated(cheatName, forcedCheat)) return kCheatedDelayMin;
    return Positive(SkillsOf(*this, skinindex).GetDelayMin(skillType));
}

std::vector<float> UpgradeWeaponRecord::GetOtherValue(DamageType skillType, int otherValueCount,
                                                      int skinindex, std::string_view cheatName,
                                                      bool forcedCheat) const {
    if (IsSkillCheated(cheatName, forcedCheat)) return {kCheatedOtherValue};
    constexpr int kFirstOther = 3;  // the rate, the damage rate and the delay come before
    const SkinSkills& skin = SkillsOf(*this, skinindex);
    std::vector<float> values;
    for (int i = 0; i < otherValueCount; ++i)
        values.push_back(Positive(skin.GetValue(skillType, kFirstOther + i)));
    return values;
}

}  // namespace Orvale
