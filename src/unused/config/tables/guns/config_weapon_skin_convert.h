/*
 * Three row types, each paired with a table class that rebuilds its index on picName once rows are
 * loaded. Two of the tables also declare lookups by picture name and skin index together, so a
 * picName alone need not settle on one row.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Three tables of skins that the game has no use for at present. They have no place in the registry.

struct WeaponSkinToxicRecord {
    DESCRIBED_RECORD()
    std::string picName;
    int index = 0;
    float damageRate = 0;
    int damageTime = 0;
};

class ConfigWeaponSkinToxic : public VAzaveziru::GConfigDataTable<WeaponSkinToxicRecord> {
    // The text names the field of the record to index, so it has to change along with that field.
    void OnDataLoaded() override { RebuildIndexField("picName"); }
};

struct WeaponSkinConvertRecord {
    DESCRIBED_RECORD()
    std::string picName;
    int index = 0;
    int toGold = 0;  // what a converted skin pays
};

class ConfigWeaponSkinConvert : public VAzaveziru::GConfigDataTable<WeaponSkinConvertRecord> {
public:
    WeaponSkinConvertRecord* GetSkinConvertRecord(std::string_view picName, int index) const;

private:
    void OnDataLoaded() override { RebuildIndexField("picName"); }
};

struct ConvertConsumableRecord {
    DESCRIBED_RECORD()
    std::string picName;
    int skinIndex = 0;
    int type = 0;
    int cashPrice = 0;
    int goldPrice = 0;

    void PrintDebug() const;
};

class ConfigConvertToConsumableItem : public VAzaveziru::GConfigDataTable<ConvertConsumableRecord> {
public:
    ConvertConsumableRecord* GetRecordByPicName(std::string_view picname, int skinindex) const;
    // Gives a list, since rows can share a picName and differ in skinIndex.
    std::vector<ConvertConsumableRecord*> GetRecordsByPicName(std::string_view picname) const;

private:
    void OnDataLoaded() override { RebuildIndexField("picName"); }
};

}  // namespace Orvale
