#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

enum class DamageType : int;
struct WeaponSkinExtendRecord;

// Which pieces of the crosshair the HUD shows: the dot in the middle, the four straight pieces ("Up") or the
// four diagonal pieces ("UpRight"). "Five" means the dot and four others, and "Crosshair" only the dot.
DESCRIBED_ENUM(eTypeTarget, int, FiveUp = 0, FiveUpRight = 1, FourUp = 2, FourUpRight = 3, Eight = 4,
               Nine = 5, Crosshair = 6)

// How a gun shoots.
DESCRIBED_ENUM(GunType, int, Unknown = 0, Normal = 1, ShotGun = 2, AutoAim = 3, MiniGun = 4, MiniGrenades = 5,
               Lightning = 6, ShockWave = 7, Flame = 8, RocketLauncher = 11, MultiRayLaser = 12,
               ChainSaw = 13, BrokenThor = 14, Blaster = 15, SmokingHorizon = 16, Vulcan = 17, Bee = 18,
               Pinwheel = 19, StaticBow = 22)

// Whether parts of an enemy's body drop off or burst. This counts only if Gameplay::IsApplyLogicDismemberPart
// is false. Otherwise ConfigWeaponExtent decides. "Crit" makes no difference.
DESCRIBED_ENUM(GunEffect, int, DropPart = 3, ExplosePart = 4, CritDropPart = 5, CritExplosePart = 6)

// How a gun shoots. The power of the gun is not here: it depends on the player's gun level, which all guns
// share (ConfigUpgradeDPS).
struct UpgradeWeaponRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;     // a GUNID
    int level = 0;               // a gun has only one row, which counts for all levels
    int lockUpByRank = 0;        // nothing reads this
    double damage = 0;           // the damage of one bullet; GetDamage replaces the value from the table
    std::uint16_t maxClip = 0;   // bullets in a clip
    int price = 0;               // nothing reads this: ConfigUpgradeDPS has the prices of gun levels
    std::uint8_t priceType = 0;  // a PriceType: what the player pays for a gun level
    std::uint16_t fireRate = 0;  // milliseconds between two shots, so a lower value is faster
    float radius = 0;            // the widest spread of the shots, in metres at a distance of 100 metres
    float radiusCast = 0;        // half the thickness of a shot, in metres; thicker shots hit more easily
    std::uint8_t gunType = 0;    // a GunType
    std::uint8_t gunEffect = 0;  // a GunEffect
    std::uint8_t angle = 0;  // degrees in which the bullets of one shot scatter, or between a laser's rays
    std::uint8_t bulletCount = 0;   // bullets of one shot
    std::uint8_t dameTaken = 0;     // a higher value makes cut-off parts of enemies fly further
    std::uint8_t fatalPercent = 0;  // the probability of a critical hit, in per cent
    // The bars in the shop for damage, clip, rate of fire and reload time: "45:0:55;38:0:62". Each has the
    // length that is filled now, what the next upgrade adds, and the empty rest.
    // tools/make_gun_bars.py writes this column.
    std::string progressShow;
    std::uint16_t ammoPrice = 0;       // the player needs this much money to load a clip, but does not pay it
    std::uint8_t ammoPriceType = 0;    // a PriceType
    float alphaUpRadius = 0;           // how fast the spread grows while the gun fires; 0: it does not grow
    float alphaDownRadius = 0;         // how fast the spread shrinks again
    bool canHoldBtnToFire = false;     // whether the gun fires on while the player holds the button
    std::uint8_t penetrateLimit = 0;   // how many enemies one bullet can hit
    bool armorPiercing = false;        // whether a bullet also goes through what enemies wear and carry
    float trailSize = 0;               // how thick the bullet's trail is
    int ragdollPercent = 0;            // the probability in per cent that a kill throws the body away
    std::uint8_t ragdollDistance = 0;  // metres; an enemy further away just falls
    float ragdollForce = 0;            // how hard the body is thrown
    // The crosshair. The three `sprite` columns choose its pictures by their positions in a list of
    // TargetPanel, and 255 changes no picture. The two `LocalY` columns tell how far the straight and the
    // diagonal pieces are from the middle.
    eTypeTarget typeTarget = eTypeTarget::FiveUp;
    std::uint8_t spriteCenter = 0;
    std::uint8_t spriteUp = 0;
    std::uint8_t upLocalY = 0;
    std::uint8_t spriteUpRight = 0;
    std::uint8_t upRightLocalY = 0;
    // Nothing reads the next four columns, because guns do not overheat any more.
    int SoLuongDanTangOH100 = 0;
    std::uint32_t GiaSuaSungOH100 = 0;
    int ThoiGianNguoiOH100 = 0;
    std::string DamageDesOH;
    // The probabilities from 0 to 1 that a hit kills an enemy at once, whatever health he has.
    float instantKillOnHeadRate = 0;
    float instantKillOnBodyRate = 0;
    float iceBulletRate = 0;  // the probability from 0 to 1 that a hit freezes the enemy
    float arrowVelocity = 0;  // of the four columns for arrows, only `arrowSize` is read
    float arrowSpeedRatio = 0;
    float arrowSize = 0;
    float arrowTrailSize = 0;
    // A divisor for the damage of the gun, so a higher value makes it weaker. Special guns, which may hit
    // several enemies at a time, would be too strong without it. docs/balance.md explains how to set it.
    float dps = 0;
    float ttk = 0;  // nothing reads this

    // ---- The values with the bonuses of skins, cards and owned guns (guns/upgrade_weapon_record.cpp). Pass
    // -1 for the skin that the gun wears now, and 0 for the gun without a skin.
    std::uint16_t clipSize(int skinindex = -1) const;
    float riticalRate(
        int skinindex = -1);  // the critical rate: the probability of a critical hit, in per cent
    // The milliseconds between two shots. With `checkCardAwaken`, the second effects of the player's cards
    // ("awakening") count, too. They make the gun faster.
    std::uint16_t fire_Rate(int skinindex = -1, bool checkCardAwaken = false);
    float GetRaidus(int skinindex = -1) const;  // the widest spread
    float radius_Cast() const { return radiusCast; }
    // The damage of a bullet. A `damagebonus` of 0.1 adds 10 per cent, and `ismain` is ignored. This also
    // writes the damage without `damagebonus` to `damage`.
    double GetDamage(int skinindex = -1, bool ismain = false, double damagebonus = 0);
    double GetGunPower() const;  // the damage of a bullet without a skin
    int GetPenetrateLimit(int skinindex = -1) const;
    float GetIceBulletRate(int skinindex = -1) const;
    // Whether a bullet goes through the gear of an enemy, and then hits others.
    bool CanPiercing() const { return armorPiercing && penetrateLimit > 1; }
    UpgradeWeaponRecord Clone() const { return *this; }

    // No columns. The last calls of riticalRate, fire_Rate and GetDamage leave here what they have
    // calculated: the critical rate, the bonus of the skin on the rate of fire, and the damage that
    // `damagebonus` has added.
    float CritFromGun = 0, TotalBonusFireRate = 0;
    double TotalBonusDamage = 0;

    // ---- The skills of the skin

    // The row with the skills; null for a gun without a skin. If `skinindex` is -1, this changes it to the
    // index of the skin that the gun wears.
    const WeaponSkinExtendRecord* CurrentGunRecord(int& skinindex) const;

    // The values of the newer skills, see SkinSkills. A newer skill is named by its damage type.
    // GetOtherValue returns `otherValueCount` values, which follow the three of the other functions.
    // Developers can switch a skill on with a cheat: by entering `cheatName`, or without entering it if
    // `forcedCheat` is true.
    float GetRate(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                  bool forcedCheat = false) const;
    float GetDmgRate(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                     bool forcedCheat = false) const;
    float GetDelayMin(DamageType skillType, int skinindex = -1, std::string_view cheatName = {},
                      bool forcedCheat = false) const;
    std::vector<float> GetOtherValue(DamageType skillType, int otherValueCount, int skinindex = -1,
                                     std::string_view cheatName = {}, bool forcedCheat = false) const;
    // The older skills have a function for each value, from HasToxic on. The included file lists them.
#define GETTER(TYPE, NAME, VALUE) TYPE NAME(int skinindex = -1) const;
#include "config/tables/guns/skin_skill_getters.inc"
};

// One row for each gun, which counts for all its levels.
class ConfigUpgradeWeapon : public VAzaveziru::GConfigDataTable<UpgradeWeaponRecord> {
public:
    // The constructor's argument only appears in error messages.
    ConfigUpgradeWeapon() : GConfigDataTable("ConfigUpgradeItem") {}

    UpgradeWeaponRecord* GetConfigByIdLevel(int idItem, int level) const;  // ignores the level
    // The highest `level` in the table for this gun. The player's gun level can be higher.
    int GetMaxLevelByIdConfig(int idItem);
    // A rating of the gun by the damage that it does in a minute with its present skin.
    static double GetWeaponPower(UpgradeWeaponRecord& gun);
    // The highest level that the player can reach. Gun levels have no end.
    static int GetConfigLevelMaxById(int) { return std::numeric_limits<int>::max(); }

    // A random row of the gun whose `dps` is about the given one; null if there is none. `percent` says how
    // far both may differ: 0.1 is a tenth. With `weakerDps`, the row's value must be at least this much
    // lower. Beware: a gun with a lower `dps` is not weaker, see the column.
    UpgradeWeaponRecord* GetLevelNearDPS(int gunid, float dps, float percent, bool weakerDps) const;

    // Keeps the rows, unlike the function of the base class with the same name.
    void Clear() { maxLevelById.clear(); }

private:
    std::map<int, int> maxLevelById;  // what GetMaxLevelByIdConfig has found
};

}  // namespace Orvale
