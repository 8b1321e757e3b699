#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "terms/equipment_type_new.h"

namespace Orvale {

// Gear that the older, classic enemies (`src/zombies/classic`) wear or carry, such as a hat or a shield. Gear
// stops shots until it breaks.
struct EquipmentItem {
    DESCRIBED_RECORD()
    std::uint16_t EquipmentId = 0;
    std::uint8_t EquipmentType = 0;  // an EquipmentType, which also decides the folder of the template
    std::string SourceName;          // the name of the template in that folder
    std::uint16_t Hp = 0;
    std::uint16_t Damage = 0;      // added to the damage of the wearer's blows
    bool ApplyBiasHealth = false;  // whether the battle's health factor multiplies `Hp`
    bool IsImmortal = false;       // whether shots do no damage to the gear
};

class ConfigEquipment : public VAzaveziru::GConfigDataTable<EquipmentItem> {
public:
    EquipmentItem* GetEquipmentItem(int equipId) const { return FindRecordByIndex("EquipmentId", equipId); }

private:
    void OnDataLoaded() override { RebuildIndexField("EquipmentId"); }
};

// Gear of the newer enemies. Until it breaks, it also changes how its wearer moves and fights.
struct EquipmentItemNew {
    DESCRIBED_RECORD()
    std::uint16_t EquipmentId = 0;
    std::string strEquipmentTypeNew;
    int OverrideEquipmentState = 0;  // an EquipmentState, which selects the wearer's clips; 0 changes nothing
    double Hp = 0;
    // The next four are added to the wearer's own values.
    double Damage = 0;
    float AttackRange = 0;         // metres
    float AttackSpeed = 0;         // milliseconds between two attacks; below 0 the wearer attacks faster
    float MoveSpeed = 0;           // metres a second
    bool ApplyBiasHealth = false;  // means the same as in EquipmentItem, like the next column
    bool IsImmortal = false;
    // Whether the wearer does not flinch at hits while he is still on the way to his target.
    bool RunningInactiveHit = false;

    Orvale::EquipmentTypeNew EquipmentTypeNew = Orvale::EquipmentTypeNew::Hat_01;  // from strEquipmentTypeNew

    void ParseData();
};

class ConfigEquipmentNew : public VAzaveziru::GConfigDataTable<EquipmentItemNew> {
public:
    EquipmentItemNew* GetEquipmentItemNew(int equipId) const {
        return FindRecordByIndex("EquipmentId", equipId);
    }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
