#pragma once

#include <cstdint>

#include "config/config_data_table.h"

namespace Orvale {

// Two tables that the game has no use for at present. They have no place in the registry.

struct UpgradeWeaponLoopInfiRecord {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;
    int price = 0;
    double damage = 0;
    int param1 = 0, param2 = 0;
    std::uint8_t param3 = 0, param4 = 0;
    int SoLuongDanTangOH100 = 0;
    int GiaSuaSungOH100 = 0;
};

class ConfigUpgradeWeaponLoopInfi : public VAzaveziru::GConfigDataTable<UpgradeWeaponLoopInfiRecord> {
public:
    UpgradeWeaponLoopInfiRecord* GetConfigByID(std::uint8_t idItem) const {
        return FindRecordByIndex("idItem", idItem);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("idItem"); }
};

struct PromoteWeaponRecord {
    DESCRIBED_RECORD()
    int star = 0;      // -1: what each promotion after the last star costs
    int fragment = 0;  // the price, in fragments of the gun
};

class ConfigPromoteWeapon : public VAzaveziru::GConfigDataTable<PromoteWeaponRecord> {
public:
    int GetMaxLevel() const;
    static bool WillPromoteAtLevel(int level) { return level % 3 == 0; }
    int GetPromoteFragmentByLevel(int level);           // from the rows
    static int GetPromoteFragmentByLevelV2(int level);  // by a formula

    // The last star, its price, and that of further ones, as far as they were met in the rows.
    int maxlevel = 0, maxprice = 0, loopprice = 0;
};

}  // namespace Orvale
