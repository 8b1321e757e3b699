#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct DefaultIconConfig {
    DESCRIBED_RECORD()
    std::uint8_t id = 0;
    std::uint8_t iconID = 0;      // a row of ConfigIconOnMapUI
    std::int16_t nameMapID = 0;   // the text id of the name below the icon
    std::uint8_t idPosition = 0;  // a row of ConfigPosition
    bool IncludeEST = false;      // whether the map of the Outbreak event has the icon, too
};

// The icons of features, such as the shop, on the world map. Missions have icons of their own.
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

// Bosses that appear on the map when the player reaches a level. The game has no file for this table, and no
// code reads it.
class ConfigBossOnMapByLevel : public VAzaveziru::GConfigDataTable<BossOnMapByLevelConfig> {
public:
    ConfigBossOnMapByLevel() : GConfigDataTable("ConfigMapIconByXP") {}  // an older name, only for the log

    BossOnMapByLevelConfig* GetConfigByLevel(std::uint8_t level) const {
        return FindRecordByIndex("level", level);
    }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
