#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct LimitAdsRecord {
    DESCRIBED_RECORD()
    int adsLimitID = 0;
    int adsLimitValue = 0;

    void PrintDebug() const;
};

// How many ads the player gets. No file comes with it.
class ConfigLimitAds : public VAzaveziru::GConfigDataTable<LimitAdsRecord> {
public:
    LimitAdsRecord* GetIDAdsRecords(int adsLimitID) const {
        return FindRecordByIndex("adsLimitID", adsLimitID);
    }
    int GetLimitAdsByID(int adsLimitID) const;  // 0 without a limit

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
