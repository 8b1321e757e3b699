#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// A page of the zombie gallery, an older screen that no player reaches any more. It describes a kind of enemy
// or a thing that enemies carry.
struct ZombiePreviewRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::uint16_t zombieType = 0;  // a ZombieModel
    std::string name;
    int species = 0;  // nothing reads this
    std::string desciption;
    std::string notes;             // "0:Spits acid|1:Thin skull": each note after its NoteType
    std::string zombieTargetPart;  // "Bip001 Head|Bip001 R Hand": the bone to which each note points

    std::vector<std::pair<int, std::string>> ListNotes() const;
    std::vector<std::string> ListTargetPart() const;
};

class ConfigZombiePreview : public VAzaveziru::GConfigDataTable<ZombiePreviewRecord> {
public:
    DESCRIBED_NESTED_ENUM(NoteType, int, DANGER = 0, WEAK = 1)

    // The ids of rows that describe no enemy, but a sort of gear, or a beacon that the player defends.
    static constexpr int BEACON_ID = -1;
    static constexpr int NORMAL_EQUIP_ID = 18;
    static constexpr int NON_PENANTRATE_EQUIP_ID = 19;  // gear that bullets can't go through
    static constexpr int ENERGY_SHIELD_EQUIP_ID = 21;
    static constexpr int PARASITE_EQUIP_ID = 31;

    // In error messages, this table has the same name as the table of all enemies.
    ConfigZombiePreview() : GConfigDataTable("ConfigZombie") {}

    ZombiePreviewRecord* GetRecordId(int id) const { return FindRecordByIndex("id", id); }
    ZombiePreviewRecord* GetRecordZombieType(int zombieType) const;

    // These return the rows of the ids above. GetBeaconId returns a row as well.
    ZombiePreviewRecord* GetBeaconId() const { return GetRecordId(BEACON_ID); }
    ZombiePreviewRecord* GetNormalEquip() const { return GetRecordId(NORMAL_EQUIP_ID); }
    ZombiePreviewRecord* GetEnergyShieldEquip() const { return GetRecordId(ENERGY_SHIELD_EQUIP_ID); }
    ZombiePreviewRecord* GetNonPenantrateEquip() const { return GetRecordId(NON_PENANTRATE_EQUIP_ID); }
    ZombiePreviewRecord* GetParasiteEquip() const { return GetRecordId(PARASITE_EQUIP_ID); }

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
