#include "config/tables/liveops/config_tower_pass.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(ConfigTowerPassRecord, ID, Reward1, Value1, Reward2, Value2, Reward3, Value3)
CONFIG_TABLE(ConfigTowerPass)

void ConfigTowerPass::OnDataLoaded() {
    RebuildIndexField("ID");
    const auto highest = std::ranges::max_element(records, {}, &ConfigTowerPassRecord::ID);
    ConfigHighestLevel = highest == end() ? nullptr : *highest;
}

std::vector<ConfigTowerPassRecord*> ConfigTowerPass::GetConfigs(int from, int to) const {
    return FindAll([&](const auto& milestone) { return from <= milestone.ID && milestone.ID <= to; });
}

ConfigTowerPassRecord* ConfigTowerPass::GetConfigAtLevel(int level) const {
    return FindFirst([&](const auto& milestone) { return milestone.ID == level; });
}

// Despite its name, this returns the last milestone of the file, as long as the player hasn't reached it.
ConfigTowerPassRecord* ConfigTowerPass::GetNextMilestone(int currentStep) const {
    return FindLast([&](const auto& milestone) { return milestone.ID > currentStep; });
}

// Rewards that aren't money are names of skins.
std::vector<std::string> ConfigTowerPass::GetAllSkins(int start, int end) const {
    std::vector<std::string> skins;
    for (const ConfigTowerPassRecord* milestone : GetConfigs(start, end))
        for (const std::string& reward : {milestone->Reward1, milestone->Reward2, milestone->Reward3}) {
            const bool isMoney = reward == "Cash" || reward == "cash" || reward == "Gold" || reward == "gold";
            if (!reward.empty() && !isMoney) skins.push_back(reward);
        }
    return skins;
}

}  // namespace Orvale
