#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Older tables of cards and boxes. No files come with them.

struct ConfigCardUpgradeRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int IDCard = 0;
    int Level = 0;
    float ValueX = 0;
    float ValueY = 0;
    float ValueZ = 0;
    int CardNeed = 0;
    int Cash = 0;
};

class ConfigCardUpgrade : public VAzaveziru::GConfigDataTable<ConfigCardUpgradeRecord> {
public:
    ConfigCardUpgradeRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    std::vector<ConfigCardUpgradeRecord*> GetConfigByCardID(int cardID) const;

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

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
