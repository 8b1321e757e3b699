#include "config/tables/liveops/config_raid_pass.h"

#include <algorithm>

#include "liveops/passes/pass_system.h"

namespace Orvale {

DESCRIBE(ConfigRaidPassRecord, ID, Reward1, Value1, ItemId1, Reward2, Value2, ItemId2, Description, level,
         tierCost, exp, triggerOffer)
CONFIG_TABLE(ConfigRaidPass)

void ConfigRaidPass::OnDataLoaded() {
    RebuildIndexField("ID");
    gunSkinRewardIds.clear();
    for (const ConfigRaidPassRecord* tier : records)
        if (tier->Reward2 == "Skin") gunSkinRewardIds.push_back(tier->ID);
}

std::vector<ConfigRaidPassRecord*> ConfigRaidPass::GetTotalConfigsUpToTier(int tier) const {
    return FindAll([&](const auto& row) { return row.level <= tier; });
}

ConfigRaidPassRecord* ConfigRaidPass::GetConfigByTier(int tier) const {
    return FindFirst([&](const auto& row) { return row.level == tier; });
}

ConfigRaidPassRecord* ConfigRaidPass::GetConfigHighestTier() const {
    const auto highest = std::ranges::max_element(records, {}, &ConfigRaidPassRecord::ID);
    return highest == end() ? nullptr : *highest;
}

ConfigRaidPassRecord* ConfigRaidPass::GetConfigNextTier(EventID eventId) const {
    const auto& passes = PassSystem::instance();
    const UserPassData* pass = nullptr;
    // BATTLEPASS_DAILY is the quest pass.
    if (eventId == EventID::BATTLEPASS_DAILY) pass = &passes->DailyPassData();
    if (eventId == EventID::BATTLEPASS_RAIDBOSS) pass = &passes->RaidPassData();
    if (!pass) return nullptr;
    // Every player begins at the tier of the first row, so this row is never the next one.
    return FindFirst([&](const auto& row) { return &row != records.front() && row.level > pass->passTier; });
}

// The position of the row among those with a skin for players who have bought the pass, or -1.
int ConfigRaidPass::GetPremiumPassSkinOrder(int id) const {
    const auto found = std::ranges::find(gunSkinRewardIds, id);
    return found == gunSkinRewardIds.end() ? -1 : static_cast<int>(found - gunSkinRewardIds.begin());
}

}  // namespace Orvale
