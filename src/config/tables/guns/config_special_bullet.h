#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"
#include "terms/special_bullet_type.h"

namespace Orvale {

struct SpecialBulletRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;
    std::uint16_t type = 0;  // a SpecialBulletType
    std::uint16_t level = 0;
    float healthDmgRate = 0;  // what damage to these is multiplied with
    float armorDmgRate = 0;
    float energyShieldDmgRate = 0;
    std::uint16_t debuffType = 0;  // a DebuffType
    float duration = 0;            // of that, in seconds
    float dotMultiflier = 0;       // its damage a second, as a share of the gun's
};

class ConfigSpecialBullet : public VAzaveziru::GConfigDataTable<SpecialBulletRecord> {
public:
    SpecialBulletRecord* Get(SpecialBulletType type, int level) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// A crate of them.
struct AmmoCrateRecord {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;
    std::uint16_t type = 0;  // a SpecialBulletType
    std::string name;
    std::uint16_t level = 0;
    float time = 0;
};

class ConfigAmmoCrate : public VAzaveziru::GConfigDataTable<AmmoCrateRecord> {
public:
    AmmoCrateRecord* Get(int id) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
