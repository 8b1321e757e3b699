#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"

namespace Orvale {

// A tier has a reward for everybody, and another one for players who have bought the pass. The names of their
// columns end with 1 and 2.
struct ConfigRaidPassRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Reward1;  // "Cash", "Gold", "Card", "Box", "Skin", or "Description" for abilities in raids
    int Value1 = 0;       // the amount
    std::string ItemId1;  // the rarity of the cards, the id of the box, or the name of the skin
    std::string Reward2;
    int Value2 = 0;
    std::string ItemId2;
    std::string Description;  // if the reward is "Description": text ids of the abilities, separated by ";"
    int level = 0;            // the tier, from 1
    int tierCost = 0;         // the gold for which a player can buy the tier instead of earning it
    int exp = 0;              // the experience that leads from the tier before to this one
    // Quest pass only: a player who claims a reward of this tier, but hasn't bought the pass, gets an offer.
    bool triggerOffer = false;
};

// The tiers of a season pass. The raid pass and the quest pass have a table of this type each.
class ConfigRaidPass : public VAzaveziru::GConfigDataTable<ConfigRaidPassRecord> {
public:
    std::vector<ConfigRaidPassRecord*> GetTotalConfigsUpToTier(int tier) const;  // including this tier
    ConfigRaidPassRecord* GetConfigByTier(int tier) const;
    ConfigRaidPassRecord* GetConfigHighestTier() const;  // the row with the highest ID
    // The tier after the one that the player has reached. `eventId` is the pass to which this table belongs.
    // The result is null after the last tier, and for any pass except the raid pass and the quest pass.
    ConfigRaidPassRecord* GetConfigNextTier(EventID eventId) const;

    // Numbers the skins for players who have bought the pass: 0 for the row with the first such skin, 1 for
    // the second and so on. For a row without one, the result is -1. `id` is the ID of the row.
    int GetPremiumPassSkinOrder(int id) const;

private:
    void OnDataLoaded() override;

    std::vector<int> gunSkinRewardIds;  // the IDs of the rows whose Reward2 is a skin
};

}  // namespace Orvale
