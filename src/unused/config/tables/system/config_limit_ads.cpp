/*
 * Finds ad limits by id, through an index that is rebuilt when the table has loaded; each record
 * is logged at that moment too.
 */
#include "unused/config/tables/system/config_limit_ads.h"

#include "config/record_text.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(LimitAdsRecord, adsLimitID, adsLimitValue)

void LimitAdsRecord::PrintDebug() const { CDebug::Log(RecordText("LimitAdsRecord", *this)); }

void ConfigLimitAds::OnDataLoaded() {
    RebuildIndexField("adsLimitID");
    for (const LimitAdsRecord* limit : records) limit->PrintDebug();
}

int ConfigLimitAds::GetLimitAdsByID(int adsLimitID) const {
    const LimitAdsRecord* limit = GetIDAdsRecords(adsLimitID);
    // A stored limit of 0 looks the same as none; GetIDAdsRecords tells them apart.
    return limit ? limit->adsLimitValue : 0;
}

}  // namespace Orvale
