/*
 * Describes the two gear tables; only the newer one has a text cell to convert after loading.
 */
#include "config/tables/gear/config_equipment.h"

namespace Orvale {

DESCRIBE(EquipmentItem, EquipmentId, EquipmentType, SourceName, Hp, Damage, ApplyBiasHealth, IsImmortal)
DESCRIBE(EquipmentItemNew, EquipmentId, strEquipmentTypeNew, OverrideEquipmentState, Hp, Damage, AttackRange,
         AttackSpeed, MoveSpeed, ApplyBiasHealth, IsImmortal, RunningInactiveHit)
CONFIG_TABLE(ConfigEquipment)
CONFIG_TABLE(ConfigEquipmentNew)

void EquipmentItemNew::ParseData() {
    // `Orvale::` is needed because the field of the same name hides the enum inside this struct.
    EquipmentTypeNew = engine::ParseEnum<Orvale::EquipmentTypeNew>(strEquipmentTypeNew);
}

void ConfigEquipmentNew::OnDataLoaded() {
    RebuildIndexField("EquipmentId");
    ParseRecords();
}

}  // namespace Orvale
