#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"

namespace Orvale {

struct ConfigRaidPassRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Reward1;  // for everybody: "Cash", "Skin" and so on
    int Value1 = 0;
    std::string ItemId1;
    std::string Reward2;  // for those who bought the pass
    int Value2 = 0;
    std::string ItemId2;
    std::string Description;
    int level = 0;              // the tier
    int tierCost = 0;           // gold
    int exp = 0;                // from the tier before to this one
    bool triggerOffer = false;  // claiming it offers the pass
};

// The tiers of a season pass: that of raid bosses, and in a table of its own that of daily quests.
class ConfigRaidPass : public VAzaveziru::GConfigDataTable<ConfigRaidPassRecord> {
public:
    std::vector<ConfigRaidPassRecord*> GetTotalConfigsUpToTier(int tier) const;
    ConfigRaidPassRecord* GetConfigByTier(int tier) const;
    ConfigRaidPassRecord* GetConfigHighestTier() const;              // by its id
    ConfigRaidPassRecord* GetConfigNextTier(EventID eventId) const;  // after the one that the player is at

    // Which of the pass's skins a row brings, from 0; -1 when it brings none.
    int GetPremiumPassSkinOrder(int id) const;

private:
    void OnDataLoaded() override;

    std::vector<int> gunSkinRewardIds;
};

}  // namespace Orvale
