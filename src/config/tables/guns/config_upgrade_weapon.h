#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

enum class DamageType : int;
struct WeaponSkinExtendRecord;

// Index of the crosshair's layout.
DESCRIBED_ENUM(eTypeTarget, int, FiveUp = 0, FiveUpRight = 1, FourUp = 2, FourUpRight = 3, Eight = 4,
               Nine = 5, Crosshair = 6)

// How a gun shoots.
DESCRIBED_ENUM(GunType, int, Unknown = 0, Normal = 1, ShotGun = 2, AutoAim = 3, MiniGun = 4, MiniGrenades = 5,
               Lightning = 6, ShockWave = 7, Flame = 8, RocketLauncher = 11, MultiRayLaser = 12,
               ChainSaw = 13, BrokenThor = 14, Blaster = 15, SmokingHorizon = 16, Vulcan = 17, Bee = 18,
               Pinwheel = 19, StaticBow = 22)

// What its hits do to the part of the body that they find.
DESCRIBED_ENUM(GunEffect, int, DropPart = 3, ExplosePart = 4, CritDropPart = 5, CritExplosePart = 6)

// What a gun fires with. Its damage at the player's level comes from ConfigUpgradeDPS.
struct UpgradeWeaponRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;  // a GUNID
    int level = 0;
    int lockUpByRank = 0;
    double damage = 0;  // per bullet
    std::uint16_t maxClip = 0;
    int price = 0;  // of an upgrade, as the shop shows it for an owned gun
    std::uint8_t priceType = 0;
    std::uint16_t fireRate = 0;  // milliseconds between two shots
    float radius = 0;            // of the crosshair's spread
    float radiusCast = 0;        // of the shot itself
    std::uint8_t gunType = 0;    // a GunType
    std::uint8_t gunEffect = 0;  // a GunEffect
    std::uint8_t angle = 0;      // in which several bullets scatter, and in which a shot finds its target
    std::uint8_t bulletCount = 0;
    std::uint8_t dameTaken = 0;
    std::uint8_t fatalPercent = 0;  // chance of a critical hit
    std::string progressShow;       // bars in the shop: "1:2:3;4:5:6"
    std::uint16_t ammoPrice = 0;
    std::uint8_t ammoPriceType = 0;
    float alphaUpRadius = 0;    // growth of the spread while firing
    float alphaDownRadius = 0;  // and its recovery
    bool canHoldBtnToFire = false;
    std::uint8_t penetrateLimit = 0;  // targets that one bullet passes
    bool armorPiercing = false;
    float trailSize = 0;
    int ragdollPercent = 0;  // chance that a kill throws the body
    std::uint8_t ragdollDistance = 0;
    float ragdollForce = 0;
    eTypeTarget typeTarget = eTypeTarget::FiveUp;
    std::uint8_t spriteCenter = 0;
    std::uint8_t spriteUp = 0;
    std::uint8_t upLocalY = 0;
    std::uint8_t spriteUpRight = 0;
    std::uint8_t upRightLocalY = 0;
    int SoLuongDanTangOH100 = 0;  // this one and the next three: guns do not overheat any more
    std::uint32_t GiaSuaSungOH100 = 0;
    int ThoiGianNguoiOH100 = 0;
    std::string DamageDesOH;
    float instantKillOnHeadRate = 0;  // chances, up to 1
    float instantKillOnBodyRate = 0;
    float iceBulletRate = 0;
    float arrowVelocity = 0;
    float arrowSpeedRatio = 0;
    float arrowSize = 0;
    float arrowTrailSize = 0;
    float dps = 0;  // what the gun would do by itself; its damage is shared out by it
    float ttk = 0;

    // ---- With skin, buffs and cards (guns/upgrade_weapon_record.cpp). A skin index of -1 is the skin that
    // the gun wears, 0 none.
    std::uint16_t clipSize(int skinindex = -1) const;
    float riticalRate(int skinindex = -1);
    std::uint16_t fire_Rate(int skinindex = -1, bool checkCardAwaken = false);
    float GetRaidus(int skinindex = -1) const;
    float radius_Cast() const { return radiusCast; }
    double GetDamage(int skinindex = -1, bool ismain = false, double damagebonus = 0);  // also sets `damage`
    double GetGunPower() const;
    int GetPenetrateLimit(int skinindex = -1) const;
    float GetIceBulletRate(int skinindex = -1) const;
    bool CanPiercing() const { return armorPiercing && penetrateLimit > 1; }
    UpgradeWeaponRecord Clone() const { return *this; }

    // No columns: of the last calls above.
    float CritFromGun = 0, TotalBonusFireRate = 0;
    double TotalBonusDamage = 0;

    // ---- The skin's skills. Of the newer ones by their damage type; a cheat can force them.
    const WeaponSkinExtendRecord* CurrentGunRecord(int& skinindex) const;  // resolves -1
    float GetRate(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                  bool forcedCheat = false) const;
    float GetDmgRate(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                     bool forcedCheat = false) const;
    float GetDelayMin(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                      bool forcedCheat = false) const;
    std::vector<float> GetOtherValue(DamageType skillType, int otherValueCount, int skinindex = -1,
                                     std::string_view cheatName = {}, bool forcedCheat = false) const;
#define GETTER(TYPE, NAME, VALUE) TYPE NAME(int skinindex = -1) const;
#include "config/tables/guns/skin_skill_getters.inc"
};

// The guns' stats. A row counts for all levels of its gun.
class ConfigUpgradeWeapon : public VAzaveziru::GConfigDataTable<UpgradeWeaponRecord> {
public:
    ConfigUpgradeWeapon() : GConfigDataTable("ConfigUpgradeItem") {}

    UpgradeWeaponRecord* GetConfigByIdLevel(int idItem, int level) const;
    int GetMaxLevelByIdConfig(int idItem);  // of the gun's rows
    // A rating of its damage over time, with its skin.
    static double GetWeaponPower(UpgradeWeaponRecord& gun);
    static int GetConfigLevelMaxById(int) { return 2147483647; }  // no gun has a last level

    // One of the gun's rows whose own dps is within `percent` (a share of 1) of `dps`, or below that, by
    // chance.
    UpgradeWeaponRecord* GetLevelNearDPS(int gunid, float dps, float percent, bool weakerDps) const;

    void Clear() { maxLevelById.clear(); }

private:
    std::map<int, int> maxLevelById;
};

}  // namespace Orvale
