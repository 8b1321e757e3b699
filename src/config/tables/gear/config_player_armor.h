#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// A level of the player's armour.
struct ConfigUpgradeArmorRecord {
    DESCRIBED_RECORD()
    int level = 0;  // 0: what each level beyond the table adds
    std::uint8_t treeUpgrade = 0;
    float valueArmor = 0;        // added to the armour's own
    int percentReduce = 0;       // of each hit that it takes
    std::uint8_t priceType = 0;  // 0: cash, 1: gold
    int price = 0;
};

// The levels have no gaps and no end.
class ConfigUpgradeArmor : public VAzaveziru::GConfigDataTable<ConfigUpgradeArmorRecord> {
public:
    ConfigUpgradeArmorRecord* GetConfig(int level);
    static bool ContainsLevel(int) { return true; }
    static int GetMaxLevel() { return std::numeric_limits<int>::max(); }

    ConfigUpgradeArmorRecord* configLoop = nullptr;
    std::map<int, ConfigUpgradeArmorRecord> dicConfigLoop;  // levels beyond the table that were asked for

private:
    void OnDataLoaded() override;
};

struct ConfigPlayerArmorRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string name;
    int price = 0;
    int iTypePrice = 0;
    float armor = 0;
    std::string image;
    int treeUpgrade = 0;

    ConfigUpgradeArmorRecord* GetConfig(int curentlevel) const;
    ConfigUpgradeArmorRecord* GetInfoUpgradeArmor(int level) const { return GetConfig(level); }
    double GetTotalArmor(int level) const;
    static int GetMaxLevelUpgrade() { return ConfigUpgradeArmor::GetMaxLevel(); }

    double GetRemainDurability(double currentDurability, int level) const;  // a share of 1
    int GoldRepair(double currentDurability, int level) const;              // the price of making it whole
    bool CanUpgrade(int level) const;  // takes a player who lacks the money to the shop
};

// What the player wears in battle.
class ConfigPlayerArmor : public VAzaveziru::GConfigDataTable<ConfigPlayerArmorRecord> {
public:
    ConfigPlayerArmorRecord* GetConfigPlayerRecordByID(int ID) const { return FindRecordByIndex("ID", ID); }
    const std::vector<ConfigPlayerArmorRecord*>& GetAllConfigRecord() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
