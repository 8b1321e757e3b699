#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "terms/equipment_type_new.h"

namespace Orvale {

// A thing that enemies wear or carry. It stops shots until it breaks.
struct EquipmentItem {
    DESCRIBED_RECORD()
    std::uint16_t EquipmentId = 0;
    std::uint8_t EquipmentType = 0;  // an EquipmentType; says in which folder its template is
    std::string SourceName;          // of the template
    std::uint16_t Hp = 0;
    std::uint16_t Damage = 0;
    bool ApplyBiasHealth = false;  // its health grows with its carrier's
    bool IsImmortal = false;
};

class ConfigEquipment : public VAzaveziru::GConfigDataTable<EquipmentItem> {
public:
    EquipmentItem* GetEquipmentItem(int equipId) const { return FindRecordByIndex("EquipmentId", equipId); }

private:
    void OnDataLoaded() override { RebuildIndexField("EquipmentId"); }
};

// The same for the newer enemies, and what they can do with it.
struct EquipmentItemNew {
    DESCRIBED_RECORD()
    std::uint16_t EquipmentId = 0;
    std::string strEquipmentTypeNew;
    int OverrideEquipmentState = 0;  // changes how its carrier moves while it is whole
    double Hp = 0;
    double Damage = 0;  // this and the next three are added to the carrier's
    float AttackRange = 0;
    float AttackSpeed = 0;
    float MoveSpeed = 0;
    bool ApplyBiasHealth = false;
    bool IsImmortal = false;
    bool RunningInactiveHit = false;

    Orvale::EquipmentTypeNew EquipmentTypeNew = Orvale::EquipmentTypeNew::Hat_01;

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
