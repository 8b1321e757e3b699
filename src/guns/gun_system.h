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

// Turns the player's gun level, rank, guns, skins and cards into power and damage, and counts how long each
// gun was played. All guns have the same level. What the tables lack counts as 0.
class GunSystem : public SingletonMono<GunSystem> {
    DESCRIBED(SingletonMono)
public:
    enum class Buff { None = 0, FireRate = 1, ClipSize = 2, ReloadSpeed = 3 };
    using Skins = engine::OrderedMap<std::string, SkinData>;

    GunSystem();
    ~GunSystem() override;

    // ---- Power
    void ReCalculatePower();
    void SavePower();  // with the save record
    PowerCalculate& powerCalculate();
    double GetGunPower(int level) const;
    double GetGunPowerCurrent() const;
    double GetGunPowerNext() const;
    double GetRankPower(int gunLevel, int rankLevel) const;
    double GetRankPowerCurrent() const;
    double GetBasePower(int gunLevel, int rankLevel) const;
    double GetBasePowerCurrent() const;
    double GetFirePowerUI();  // as screens show it
    double GetFirePower();    // without the cards' share
    double GetTrackingFirePower();
    // For a save that is not loaded.
    static double GetFirePowerUISync(const PowerCalculateData& data, const std::map<int, int>& cards);

    // ---- What guns and skins add
    std::pair<double, double> GetAllDmgBonus(int gunId, int skinId) const;  // flat, and as a share
    double GetDmgBonus(int gunId, int skinId) const { return GetAllDmgBonus(gunId, skinId).first; }
    double GetBonusDpsFromSkin(double percentage) const { return GetGunPowerCurrent() * percentage; }
    double GetBonusGunPowerPerOne() const;
    double GetBonusGunPower() const { return GetBonusGunPowerPerOne() * GetBasePowerCurrent(); }
    double GetBonusSkinPowerPerOne() const;
    double GetBonusSkinPower() const { return GetBonusSkinPowerPerOne() * GetBasePowerCurrent(); }
    double GetTotalBonusPower(int gunLevel, int rankLevel, const Skins& skins,
                              const engine::OrderedMap<int, int>& inventory, float cardBonus,
                              float collectionBonus) const;
    double GetTotalBonusPowerCurrent();
    std::map<Buff, float> GetBuffFromOwnGun() const;                // of all owned guns together
    std::pair<std::string, float> GetBuffFromGun(int gunId) const;  // its label and value

    // ---- One gun
    double GetGunDamage(int gunId);  // of a bullet
    float GetFireRate(int gunId) const;
    int GetClipSize(int gunId) const;
    float GetReloadTime(int gunId) const;  // seconds

    // ---- Upgrades
    int NumberGunUpgradeAvailablePerGun() const;
    bool CanUpgradeGun() const;
    int GetNextLevelToUpgrade() const;
    std::string GetGunUpgradeProgress() const;
    std::int64_t GetGunUpgradePrice() const;
    bool HasEnoughMoneyToUpgradeGun() const;

    // ---- Play time, in ticks, and kills. They go into the save record, and are saved with it.
    void StartTrackingTimePlay();  // of the gun in the player's hands
    void StopTrackingTimePlay();
    void TrackingKillZb();
    int GetGunToTrack() const;
    void SaveTrackingTime(int gunId, std::int64_t ticks);
    std::int64_t GetTimeGunPlayed(int gunId) const;
    std::int64_t GetTimeGunPlayed(const std::string& picName) const;
    int GetKilledZbGun(int gunId) const;
    int GetKilledZbGun(const std::string& picName) const;

    double LastPowerMissionNeeded = 0;  // what the mission that was opened last suggests
    double baseDamage = 0;              // the last answer of GetGunDamage
    double NormalSpaceFirePower = 0;    // when the player entered the short-time event's space

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBattleEvent(const BattleEvent& event);
    void OnZombieDead(const ZombieDeadEvent&) { TrackingKillZb(); }
    void OnGameResume();
    int HighestLevel() const;  // that his guns allow

    std::unique_ptr<PowerCalculate> calculator;
};

}  // namespace Orvale
