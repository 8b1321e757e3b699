#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A floor of the tower with rewards. The first reward is for everybody. Two passes are for sale: the pass
// with two stars adds the second reward, and the pass with three stars the third one.
struct ConfigTowerPassRecord {
    DESCRIBED_RECORD()
    int ID = 0;           // the floor
    std::string Reward1;  // "Cash", "Gold" or the name of a skin
    int Value1 = 0;       // the amount
    std::string Reward2;
    int Value2 = 0;
    std::string Reward3;
    int Value3 = 0;
};

// The milestones of the tower pass, which are floors of the Dark Tower.
class ConfigTowerPass : public VAzaveziru::GConfigDataTable<ConfigTowerPassRecord> {
public:
    const std::vector<ConfigTowerPassRecord*>& GetAllConfigs() const { return records; }
    std::vector<ConfigTowerPassRecord*> GetConfigs(int from, int to) const;  // floors, including both ends
    ConfigTowerPassRecord* GetConfigAtLevel(int level) const;                // `level` is a floor
    // Despite its name, this returns the last milestone of the file, or null if the player has reached it.
    // `currentStep` is the highest floor that he has won.
    ConfigTowerPassRecord* GetNextMilestone(int currentStep) const;
    ConfigTowerPassRecord* GetConfigHighestLevel() const { return ConfigHighestLevel; }
    std::vector<std::string> GetAllSkins(int start, int end) const;  // floors, including both ends

    ConfigTowerPassRecord* ConfigHighestLevel = nullptr;  // the highest floor with rewards

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
