#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DefaultIconConfig {
    DESCRIBED_RECORD()
    std::uint8_t id = 0;
    std::uint8_t iconID = 0;      // in ConfigIconOnMapUI
    std::int16_t nameMapID = 0;   // text id of the place's name
    std::uint8_t idPosition = 0;  // in ConfigPosition
    bool IncludeEST = false;      // also on the short-time event's own map
};

// The icons that always stand on the world map, in the order in which they are placed.
class ConfigDefaultIcon : public VAzaveziru::GConfigDataTable<DefaultIconConfig> {
public:
    const std::vector<DefaultIconConfig*>& GetAllConfig() const { return records; }
    DefaultIconConfig* GetConfigByID(std::uint8_t id) const { return FindRecordByIndex("id", id); }

private:
    void OnDataLoaded() override;
};

struct BossOnMapByLevelConfig {
    DESCRIBED_RECORD()
    std::uint8_t level = 0;
    std::uint8_t levelPlayer = 0;
    std::uint8_t battleInfoID = 0;
};

// Bosses on the map by the player's level. No file comes with it.
class ConfigBossOnMapByLevel : public VAzaveziru::GConfigDataTable<BossOnMapByLevelConfig> {
public:
    ConfigBossOnMapByLevel() : GConfigDataTable("ConfigMapIconByXP") {}

    BossOnMapByLevelConfig* GetConfigByLevel(std::uint8_t level) const {
        return FindRecordByIndex("level", level);
    }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
