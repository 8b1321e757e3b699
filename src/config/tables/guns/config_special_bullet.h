#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "terms/special_bullet_type.h"

namespace Orvale {

// Special ammunition at one of its levels. Its hits weaken the target for some seconds (a debuff).
struct SpecialBulletRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;
    std::uint16_t type = 0;  // a SpecialBulletType
    std::uint16_t level = 0;
    float healthDmgRate = 0;        // ignored on purpose: damage to health always stays as it is
    float armorDmgRate = 0;         // a factor for damage to armour
    float energyShieldDmgRate = 0;  // a factor for damage to energy shields
    std::uint16_t debuffType = 0;   // a DebuffType
    float duration = 0;             // how many seconds the debuff lasts
    float dotMultiflier = 0;        // the debuff's damage in a second, as a factor on the damage of the gun
};

class ConfigSpecialBullet : public VAzaveziru::GConfigDataTable<SpecialBulletRecord> {
public:
    SpecialBulletRecord* Get(SpecialBulletType type, int level) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// A crate with special ammunition. The game has no such crates at present, and this table has no file.
struct AmmoCrateRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;
    std::uint16_t type = 0;  // a SpecialBulletType
    std::string name;
    std::uint16_t level = 0;
    float time = 0;  // nothing reads this
};

class ConfigAmmoCrate : public VAzaveziru::GConfigDataTable<AmmoCrateRecord> {
public:
    AmmoCrateRecord* Get(int id) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
