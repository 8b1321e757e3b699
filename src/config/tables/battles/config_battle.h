#pragma once

#include <list>
#include <map>

#include "config/config_data_table.h"
#include "terms/mission_type.h"

namespace Orvale {

class ConfigLevelInfo;
class ConfigLoopMission;

// A battle: where it takes place, how strong its enemies are, and what the player wins. Its waves are in
// another table, ConfigMission.
//
// Battles from the file are called written battles. The game goes on after the last of them with computed
// battles: copies of written battles with stronger enemies.
struct BattleConfig {
    DESCRIBED_RECORD()
    int battleInfoID = 0;  // the number of the mission or of the tower floor, from 1
    // A BattleDifficulty. Players see it as the mood of the battle, and some quests count it. The health of
    // the enemies and the reward only depend on it in computed battles.
    std::uint8_t difficultInfo = 0;
    std::uint8_t suggestGun = 0;  // a gun's id; a floor of the tower can only be played with this gun
    int suggestGunLevel = 0;      // the level that the player's guns should have
    std::uint8_t idPosition = 0;  // the place on the map, PositionConfig::idPosition
    int gamemoney = 0;            // the reward in cash
    int paymoney = 0;             // the reward in gold
    // An additional rule of the battle, by its name in SpecialMissionType. "B" marks a boss mission. "C" is
    // meant for battles in which the player defends beacons, but at present no battle contains a beacon.
    std::string type;
    double suggestGunPower = 0;  // the power that the player should have
    std::uint16_t bossID = 0;    // a ZombieRecord's id; 0 for no boss, or for one who comes in a wave
    std::string strSetWeather;   // see WeatherData; "0" and an empty text mean no weather
    int missionID = 0;           // ConfigMissionRecord::Mission of the battle's waves; 0 for a random mission
    std::string bossStr;         // numbers for the boss, separated by ";": see BossStr
    // On a floor of the tower, the gun or skin that the player wins, such as "XM1014_2". In a mission, the
    // portals from which enemies come: "teleport:Lane" brings those of the object "Teleport_Lane".
    std::string gift;
    double biasHealthZombie = 0;        // the health of all enemies is multiplied by this factor
    std::uint16_t IDZombiePreview = 0;  // not used
    std::uint16_t PlayerPos = 0;        // the player's stand point, ConfigPlayerPositionRecord::PosIndex
    // Where the waves are: 0 or 1 for the tables of all missions, and 2 for a file of the mission's own. See
    // ConfigManager::GetConfigMission.
    std::uint16_t SpawnV2 = 0;

    // Not a column. The power that the player should have for a computed battle, whose suggestGunPower is
    // still that of the written battle. In all other battles, this is 0.
    double SuggestPower = 0;

    BattleConfig Clone() const { return *this; }
    void PrintDebug() const;  // shows nothing at present, because CDebug::Log does nothing
    bool operator==(const BattleConfig&) const = default;
};

// All battles of one kind, such as the missions of the campaign or the floors of the tower. ConfigLoopMission
// says where the computed battles begin.
class ConfigBattle : public VAzaveziru::GConfigDataTable<BattleConfig> {
public:
    // The battle with this number, written or computed, or null if there is none. Extreme (the tower) has its
    // own rules for computed battles. All other types use those of the campaign. With `forceGetFormConfig`,
    // only written battles are found.
    BattleConfig* GetConfigByID(int battleInfoID, bool forceGetFormConfig, MissionType missionType);
    BattleConfig* GetConfigByID(int battleInfoID, MissionType missionType);

    // CalcularBattleConfig computes a battle, or returns null if there is no written battle to copy.
    // CalcularBiasHP only computes the factor for the health of the battle's enemies.
    BattleConfig* CalcularBattleConfig(int battleInfoID, MissionType missionType);
    double CalcularBiasHP(int battleInfoID, MissionType missionType);

    // The number of the last written battle.
    int MaxNonLoopMission() const { return records.empty() ? 0 : records.back()->battleInfoID; }

    // ---- The game doesn't use these four functions
    // Battles with a negative number are a pool, from which this function takes one after the other. The
    // turn, counted from 1, is `battle_id` - `total_battle`.
    BattleConfig* GetAutoInitBattle(int total_battle, int battle_id);
    std::vector<BattleConfig*> GetBattleConfigsBySpecialMissionType(std::string_view specialmission) const;
    int GetRandBattle() const;  // the number of a random battle; 0 if the table is empty
    // The battles of a BattleDifficulty. With `greaterThanZero`, those with a negative number are left out.
    std::vector<BattleConfig*> GetConfigByDiff(int diff, bool greaterThanZero) const;

    // For each mission in `levels`, changes its battles: they take place where `levels` says, and their waves
    // and spawn points come from the mission's own files.
    void TakeLevelInfo(const ConfigLevelInfo& levels);
    void RebuildIndexField() { GConfigDataTable::RebuildIndexField("battleInfoID"); }

    // How quickly the enemies of computed battles get more health from battle to battle: see BiasHP.
    // CalcularBiasHP reads this value from the row "Mission" of ConfigPowerCalculate.
    float missionLoopPoolValPerOne = 0;

private:
    void OnDataLoaded() override;
    // Does the work of CalcularBiasHP. `segment` is the index of a row in `loops`.
    double BiasHP(int battleInfoID, const ConfigLoopMission& loops, int segment) const;

    // Each computed battle, by its type and number. Other code keeps pointers to these battles. So if the
    // result of the computation changes, the new version is added to the list, and the older ones stay as
    // they are.
    std::map<std::pair<MissionType, int>, std::list<BattleConfig>> computed;
    std::vector<BattleConfig*> negativeIds;  // the pool of GetAutoInitBattle; filled when it is first needed
};

}  // namespace Orvale
