#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "game/records/skin_data.h"

namespace Orvale {

class PowerCalculate;
struct BattleEvent;
struct PowerCalculateData;
struct ZombieDeadEvent;

// Calculates the player's power from his gun level, rank, guns, skins and cards, and the damage of his guns
// from his power. All guns share one level. This class also counts for how long he has played with each gun.
// Guns, skins and levels that the tables don't have count as 0.
class GunSystem : public SingletonMono<GunSystem> {
    DESCRIBED(SingletonMono)
public:
    enum class Buff { None = 0, FireRate = 1, ClipSize = 2, ReloadSpeed = 3 };
    using Skins = engine::OrderedMap<std::string, SkinData>;

    GunSystem();
    ~GunSystem() override;

    // ---- Power
    void ReCalculatePower();
    void SavePower();  // writes the power into the save record
    PowerCalculate& powerCalculate();
    // "Current" stands for the player's own levels, and "Next" for one gun level more.
    double GetGunPower(int level) const;  // the power of a gun level
    double GetGunPowerCurrent() const;
    double GetGunPowerNext() const;
    double GetRankPower(int gunLevel, int rankLevel) const;  // what the rank adds to it
    double GetRankPowerCurrent() const;
    double GetBasePower(int gunLevel, int rankLevel) const;  // the power of the level and the rank together
    double GetBasePowerCurrent() const;
    double GetFirePowerUI();  // the power that screens show
    double GetFirePower();    // the power without what cards add
    // The power in the normal game, even while the player is in the Outbreak event.
    double GetTrackingFirePower();
    // The power in another save than the one that is loaded.
    static double GetFirePowerUISync(const PowerCalculateData& data, const std::map<int, int>& cards);

    // ---- What guns and skins add
    // What a skin adds: a fixed power, and a share of the power from gun level and rank.
    std::pair<double, double> GetAllDmgBonus(int gunId, int skinId) const;
    // Only the fixed power, and no damage.
    double GetDmgBonus(int gunId, int skinId) const { return GetAllDmgBonus(gunId, skinId).first; }
    double GetBonusDpsFromSkin(double percentage) const { return GetGunPowerCurrent() * percentage; }
    // "PerOne" is a share of the power from gun level and rank; the function without it gives the power
    // itself.
    double GetBonusGunPowerPerOne() const;
    double GetBonusGunPower() const { return GetBonusGunPowerPerOne() * GetBasePowerCurrent(); }
    double GetBonusSkinPowerPerOne() const;
    double GetBonusSkinPower() const { return GetBonusSkinPowerPerOne() * GetBasePowerCurrent(); }
    // What guns, skins, cards and collections add together. The two last arguments are shares.
    double GetTotalBonusPower(int gunLevel, int rankLevel, const Skins& skins,
                              const engine::OrderedMap<int, int>& inventory, float cardBonus,
                              float collectionBonus) const;
    double GetTotalBonusPowerCurrent();
    // Owning a gun improves all guns of the player a little.
    std::map<Buff, float> GetBuffFromOwnGun() const;                // the sums over all guns that he owns
    std::pair<std::string, float> GetBuffFromGun(int gunId) const;  // the label and value of one gun's buff

    // ---- One gun
    double GetGunDamage(int gunId);      // the damage of one bullet
    float GetFireRate(int gunId) const;  // milliseconds between two shots
    int GetClipSize(int gunId) const;
    float GetReloadTime(int gunId) const;  // seconds

    // ---- Upgrades
    int NumberGunUpgradeAvailablePerGun() const;  // how many levels each gun of the player allows
    bool CanUpgradeGun() const;
    int GetNextLevelToUpgrade() const;          // the highest level if the player had one gun more
    std::string GetGunUpgradeProgress() const;  // the gun level and the highest one, such as "12/40"
    std::int64_t GetGunUpgradePrice() const;
    bool HasEnoughMoneyToUpgradeGun() const;

    // ---- Play time, in ticks, and kills. Both are counted in the save record.
    void StartTrackingTimePlay();  // begins to count for the gun in the player's hands
    void StopTrackingTimePlay();
    void TrackingKillZb();                                 // counts a kill
    int GetGunToTrack() const;                             // the id of the gun in the player's hands, or 0
    void SaveTrackingTime(int gunId, std::int64_t ticks);  // adds to the gun's play time
    std::int64_t GetTimeGunPlayed(int gunId) const;
    std::int64_t GetTimeGunPlayed(const std::string& picName) const;
    int GetKilledZbGun(int gunId) const;
    int GetKilledZbGun(const std::string& picName) const;

    double LastPowerMissionNeeded = 0;  // the suggested power of the mission whose screen was opened last
    double baseDamage = 0;              // the last result of GetGunDamage
    double NormalSpaceFirePower = 0;    // the player's power when he entered the Outbreak event

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBattleEvent(const BattleEvent& event);
    void OnZombieDead(const ZombieDeadEvent&) { TrackingKillZb(); }
    void OnGameResume();
    int HighestLevel() const;  // each gun that the player owns allows some more levels

    std::unique_ptr<PowerCalculate> calculator;
};

}  // namespace Orvale
