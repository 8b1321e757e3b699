#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A drone at a level. Times are in seconds, distances in metres.
struct UpgradeDroneRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;  // as in ConfigDrone
    int level = 0;
    float damage = 0;  // per cent that its shots do beyond those of the player's gun
    std::uint8_t dameTaken = 0;
    float idleTime = 0;  // between two moves
    float moveTime = 0;
    int bulletsPerMove = 0;
    int clipSize = 0;
    float deplayPerShot = 0;  // between two shots
    float moveSpeed = 0;
    float RadaRange = 0;  // in which it finds targets
    float AttackRange = 0;
    std::string progressShow;  // bars in the shop: "1:2:3;4:5:6"
    int price = 0;             // of reaching this level, and the drone parts for it
    int normalPart = 0;
    int specialType = 0;
    int specialPart = 0;
    float delayTime = 0;  // until it can be called again
    float deployTime = 0;

    UpgradeDroneRecord Clone() const { return *this; }
};

// What each level beyond the highest written one adds.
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
    ConfigUpgradeDrone() : GConfigDataTable("ConfigUpgradeDroneItem") {}

    // Any level of a drone, written or not. None for an unknown drone, and for a level that is not written of
    // a drone that has no row in ConfigUpgradeDroneLoopInfi.
    UpgradeDroneRecord* GetConfigByIdLevel(int idItem, int level);
    int GetMaxLevelByIdConfig(int idItem);  // the highest written one

private:
    void OnDataLoaded() override;
    UpgradeDroneRecord* MakeLevel(int idItem, int level);

    std::map<int, std::map<int, UpgradeDroneRecord*>> dicIDItemLevelConfig;  // by drone and level
    std::map<int, int> maxLevelById;
    std::deque<UpgradeDroneRecord> computed;
};

}  // namespace Orvale
