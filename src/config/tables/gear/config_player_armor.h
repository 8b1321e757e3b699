#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// A level of the player's armour. The row with level 0 is no real level: each level after the last row adds
// the `valueArmor` and the `price` of this row.
struct ConfigUpgradeArmorRecord {
    DESCRIBED_RECORD()
    int level = 0;
    std::uint8_t treeUpgrade = 0;  // nothing reads this
    float valueArmor = 0;          // durability that the level adds to the armour's own
    int percentReduce = 0;         // how many per cent of each hit the armour takes in the player's place
    std::uint8_t priceType = 0;    // 0: cash, 1: gold. These are not the numbers of PriceType
    int price = 0;                 // for the upgrade from this level to the next
};

// The levels have no gaps and no end: GetConfig makes levels that the table doesn't have.
class ConfigUpgradeArmor : public VAzaveziru::GConfigDataTable<ConfigUpgradeArmorRecord> {
public:
    ConfigUpgradeArmorRecord* GetConfig(int level);
    static bool ContainsLevel(int) { return true; }
    static int GetMaxLevel() { return std::numeric_limits<int>::max(); }

    ConfigUpgradeArmorRecord* configLoop = nullptr;         // the row with level 0; null if there is none
    std::map<int, ConfigUpgradeArmorRecord> dicConfigLoop;  // the levels that GetConfig has made

private:
    void OnDataLoaded() override;
};

// Armour that the player can wear in battle.
struct ConfigPlayerArmorRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string name;
    int price = 0;
    int iTypePrice = 0;   // nothing reads this
    float armor = 0;      // durability without upgrades
    std::string image;    // the path of the picture
    int treeUpgrade = 0;  // nothing reads this

    // Both return the same row. All kinds of armour share their levels.
    ConfigUpgradeArmorRecord* GetConfig(int curentlevel) const;
    ConfigUpgradeArmorRecord* GetInfoUpgradeArmor(int level) const { return GetConfig(level); }
    double GetTotalArmor(int level) const;  // durability of undamaged armour
    static int GetMaxLevelUpgrade() { return ConfigUpgradeArmor::GetMaxLevel(); }

    // The part of the durability that is left, from 0 (broken) to 1.
    double GetRemainDurability(double currentDurability, int level) const;
    int GoldRepair(double currentDurability, int level) const;  // the price of a full repair
    // Whether the player has the money for the upgrade from `level` to the next. If he doesn't, this also
    // opens the shop.
    bool CanUpgrade(int level) const;
};

class ConfigPlayerArmor : public VAzaveziru::GConfigDataTable<ConfigPlayerArmorRecord> {
public:
    ConfigPlayerArmorRecord* GetConfigPlayerRecordByID(int ID) const { return FindRecordByIndex("ID", ID); }
    const std::vector<ConfigPlayerArmorRecord*>& GetAllConfigRecord() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
