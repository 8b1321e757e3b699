/*
 * Three tables that form a chain: a tier names its medal, and a feat names its tier. Going down
 * the chain gives lists, as one medal can have several tiers and one tier several feats.
 */
#pragma once

#include "config/config_data_table.h"

// Medals, their tiers, and the feats that win them. No files come with them.
namespace Orvale {

// The names matter as much as the numbers, since buffSTR is matched against them; renaming one
// breaks the match with the data.
DESCRIBED_ENUM(MedalBuff, int, NONE = 0, FIRE_POWER = 1, HEALTH = 2, CASH_REWARD = 3, RAGE_POWER = 4)

struct MedalRecord {
    DESCRIBED_RECORD()
    std::int16_t id = 0;
    std::string icon;
    std::string name;
    std::string buffSTR;
    std::string featIcon;

    MedalBuff buff = MedalBuff::NONE;  // also for an unknown name
    void ParseData();
};

class ConfigMedal : public VAzaveziru::GConfigDataTable<MedalRecord> {
    void OnDataLoaded() override;
};

struct TierRecord {
    DESCRIBED_RECORD()
    std::int16_t id = 0;
    std::int16_t medalId = 0;
    float buffValue = 0;
};

class ConfigTier : public VAzaveziru::GConfigDataTable<TierRecord> {
public:
    std::vector<TierRecord*> GetTiers(int medalid) const;
    TierRecord* GetTier(int tierid) const;
};

struct FeatRecord {
    DESCRIBED_RECORD()
    std::int16_t id = 0;
    std::int16_t tierId = 0;
    std::int16_t goldReward = 0;
    std::int16_t questType = 0;
    int descriptionId = 0;
    std::int16_t objectId = 0;
    int objectNameId = 0;
    std::int16_t counter = 0;
};

class ConfigFeat : public VAzaveziru::GConfigDataTable<FeatRecord> {
public:
    std::vector<FeatRecord*> GetFeats(int tierid) const;
    // Uses the id index, so it depends on OnDataLoaded rebuilding it under this same name.
    FeatRecord* GetFeat(int featid) const { return FindRecordByIndex("id", featid); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
