#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Two older tables that have no file and are not used. ConfigCard and ConfigBoxDetail have taken their place.

// A level of a card.
struct ConfigCardUpgradeRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int IDCard = 0;
    int Level = 0;
    float ValueX = 0;
    float ValueY = 0;
    float ValueZ = 0;
    int CardNeed = 0;  // the copies and the cash that the level costs
    int Cash = 0;
};

class ConfigCardUpgrade : public VAzaveziru::GConfigDataTable<ConfigCardUpgradeRecord> {
public:
    ConfigCardUpgradeRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    std::vector<ConfigCardUpgradeRecord*> GetConfigByCardID(int cardID) const;

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

// A box with cards: how many it contains, how many of each rarity are certain, and how likely the rarities
// are.
struct ConfigBoxRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Name;
    std::string Image;
    int Quantity = 0;
    int GuaranteeCommon = 0;
    int GuaranteeUncommon = 0;
    int GuaranteeRare = 0;
    int GuaranteeLegendary = 0;
    float RateCommon = 0;
    float RateUncommon = 0;
    float RateRare = 0;
    float RateLegendary = 0;
};

class ConfigBox : public VAzaveziru::GConfigDataTable<ConfigBoxRecord> {
public:
    ConfigBoxRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
