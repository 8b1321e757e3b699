#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A drone at a level. Times are in seconds, distances in metres. Nothing reads `dameTaken`, `idleTime`,
// `bulletsPerMove` and `clipSize`.
struct UpgradeDroneRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;  // the drone's id in ConfigDrone
    int level = 0;
    // How much more damage the drone's shots do than those of the player's gun, in per cent: -50 is half.
    float damage = 0;
    std::uint8_t dameTaken = 0;
    float idleTime = 0;
    float moveTime = 0;  // how long one move lasts
    int bulletsPerMove = 0;
    int clipSize = 0;
    float deplayPerShot = 0;  // the time between two shots
    float moveSpeed = 0;
    float RadaRange = 0;       // how far away the drone notices enemies
    float AttackRange = 0;     // how far the drone can shoot
    std::string progressShow;  // the bars that the shop showed for the drone; always empty now
    int price = 0;             // the price of this level, to which the next three columns add drone parts
    int normalPart = 0;
    int specialType = 0;
    int specialPart = 0;
    float delayTime = 0;   // how long the player waits until he can call the drone again
    float deployTime = 0;  // how long the drone stays

    UpgradeDroneRecord Clone() const { return *this; }
};

// The table of levels ends, but a drone's levels don't. This row says how much each level beyond the table
// adds to the columns of the same names. Nothing reads `specialType` and the last three columns.
struct UpgradeDroneLoopInfiRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;
    int price = 0;
    int normalPart = 0;
    int specialType = 0;
    int specialPart = 0;
    float damage = 0;
    int delayTime = 0;
    int deployTime = 0;
    std::uint8_t param3 = 0;
    std::uint8_t param4 = 0;
    int SoLuongDanTangOH100 = 0;
};

class ConfigUpgradeDroneLoopInfi : public VAzaveziru::GConfigDataTable<UpgradeDroneLoopInfiRecord> {
public:
    UpgradeDroneLoopInfiRecord* GetConfigByID(std::uint8_t idItem) const {
        return FindRecordByIndex("idItem", idItem);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("idItem"); }
};

class ConfigUpgradeDrone : public VAzaveziru::GConfigDataTable<UpgradeDroneRecord> {
public:
    // The constructor's argument only appears in error messages.
    ConfigUpgradeDrone() : GConfigDataTable("ConfigUpgradeDroneItem") {}

    // Any level of a drone. If the table has no row for the level, the row is made with the help of
    // ConfigUpgradeDroneLoopInfi. Null for an unknown drone, or if that table has no row for the drone.
    UpgradeDroneRecord* GetConfigByIdLevel(int idItem, int level);
    int GetMaxLevelByIdConfig(int idItem);  // the highest level in the table; 0 for an unknown drone

private:
    void OnDataLoaded() override;
    UpgradeDroneRecord* MakeLevel(int idItem, int level);

    // Both maps get the values of a drone when this drone is first looked up.
    std::map<int, std::map<int, UpgradeDroneRecord*>> dicIDItemLevelConfig;  // rows by drone and level
    std::map<int, int> maxLevelById;
    std::deque<UpgradeDroneRecord> computed;  // the rows that MakeLevel has made
};

}  // namespace Orvale
