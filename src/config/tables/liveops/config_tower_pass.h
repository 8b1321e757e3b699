#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigTowerPassRecord {
    DESCRIBED_RECORD()
    int ID = 0;           // the tower's step that pays it
    std::string Reward1;  // "Cash", "Gold" or a skin
    int Value1 = 0;
    std::string Reward2;
    int Value2 = 0;
    std::string Reward3;
    int Value3 = 0;
};

// The milestones of the tower.
class ConfigTowerPass : public VAzaveziru::GConfigDataTable<ConfigTowerPassRecord> {
public:
    const std::vector<ConfigTowerPassRecord*>& GetAllConfigs() const { return records; }
    std::vector<ConfigTowerPassRecord*> GetConfigs(int from, int to) const;
    ConfigTowerPassRecord* GetConfigAtLevel(int level) const;
    ConfigTowerPassRecord* GetNextMilestone(int currentStep) const;  // the last one in the file that is ahead
    ConfigTowerPassRecord* GetConfigHighestLevel() const { return ConfigHighestLevel; }
    std::vector<std::string> GetAllSkins(int start, int end) const;

    ConfigTowerPassRecord* ConfigHighestLevel = nullptr;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
