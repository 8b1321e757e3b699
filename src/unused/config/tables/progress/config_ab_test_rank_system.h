#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ABTestRankSystemRecord {
    DESCRIBED_RECORD()
    std::string Type;
    int EndlessRank = 0;
    int ChallengeRank = 0;
    int DailyQuestRank = 0;
    int MaxGunLevel = 0;
    bool UpgradeGunPopup = false;
};

// From which rank on features open, by variant of a past test. No file comes with it.
class ConfigABTestRankSystem : public VAzaveziru::GConfigDataTable<ABTestRankSystemRecord> {
public:
    ABTestRankSystemRecord* GetABTestRankSystemRecord(std::string_view type) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
