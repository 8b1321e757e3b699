#pragma once

#include <list>
#include <map>

#include "config/config_data_table.h"
#include "terms/mission_type.h"

namespace Orvale {

class ConfigLevelInfo;
class ConfigLoopMission;

struct BattleConfig {
    DESCRIBED_RECORD()
    int battleInfoID = 0;            // negative ones are the pool of GetAutoInitBattle
    std::uint8_t difficultInfo = 0;  // a BattleDifficulty
    std::uint8_t suggestGun = 0;
    int suggestGunLevel = 0;
    std::uint8_t idPosition = 0;
    int gamemoney = 0;
    int paymoney = 0;
    std::string type;  // a SpecialMissionType, "B" for a boss mission or "C" for one with beacons
    double suggestGunPower = 0;
    std::uint16_t bossID = 0;
    std::string strSetWeather;  // "0" for none
    int missionID = 0;          // its waves; 0 for random ones
    std::string bossStr;        // separated by ";"; the first is the boss's spawn point
    std::string gift;
    double biasHealthZombie = 0;
    std::uint16_t IDZombiePreview = 0;
    std::uint16_t PlayerPos = 0;
    std::uint16_t SpawnV2 = 0;  // which table has the waves: ConfigManager::GetConfigMission

    double SuggestPower = 0;  // no column: only computed battles have it

    BattleConfig Clone() const { return *this; }
    void PrintDebug() const;
    bool operator==(const BattleConfig&) const = default;
};

// All battles of one kind: the rows of the file, and beyond the first checkpoint of ConfigLoopMission copies
// of them that grow harder without end. A look-up gives a computed battle as it is computed, and never
// changes one that it gave before.
class ConfigBattle : public VAzaveziru::GConfigDataTable<BattleConfig> {
public:
    BattleConfig* GetConfigByID(int battleInfoID, bool forceGetFormConfig, MissionType missionType);
    BattleConfig* GetConfigByID(int battleInfoID, MissionType missionType);
    BattleConfig* CalcularBattleConfig(int battleInfoID, MissionType missionType);
    double CalcularBiasHP(int battleInfoID, MissionType missionType);

    int MaxNonLoopMission() const { return records.empty() ? 0 : records.back()->battleInfoID; }
    BattleConfig* GetAutoInitBattle(int total_battle, int battle_id);
    std::vector<BattleConfig*> GetBattleConfigsBySpecialMissionType(std::string_view specialmission) const;
    int GetRandBattle() const;  // 0 without any
    std::vector<BattleConfig*> GetConfigByDiff(int diff, bool greaterThanZero) const;

    // Battles of missions that bring their own spawn points take place where those say.
    void TakeLevelInfo(const ConfigLevelInfo& levels);
    void RebuildIndexField() { GConfigDataTable::RebuildIndexField("battleInfoID"); }

    float missionLoopPoolValPerOne = 0;  // computed health grows in steps of this

private:
    void OnDataLoaded() override;
    double BiasHP(int battleInfoID, const ConfigLoopMission& loops, int segment) const;

    std::map<std::pair<MissionType, int>, std::list<BattleConfig>> computed;
    std::vector<BattleConfig*> negativeIds;
};

}  // namespace Orvale
