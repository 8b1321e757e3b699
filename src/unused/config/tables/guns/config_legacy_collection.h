#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

struct LegacyCollectionRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
    std::string iconname;
    int idname = 0;  // text
    int reward1 = 0, reward2 = 0, reward3 = 0, reward4 = 0;

    std::vector<int> rewards;  // these four
};

class ConfigLegacyCollection : public VAzaveziru::GConfigDataTable<LegacyCollectionRecord> {
public:
    LegacyCollectionRecord* GetConfigByID(int id) const;

private:
    void OnDataLoaded() override;
};

// A reward for a number of missions passed.
struct LegacyCollectionQuestRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int count = 0;
    int rewardid = 0;
    int rewardamount = 0;
};

// Sorted by count.
class ConfigLegacyCollectionQuest : public VAzaveziru::GConfigDataTable<LegacyCollectionQuestRecord> {
public:
    LegacyCollectionQuestRecord* GetConfigByID(int id) const;
    int NumOfQuestPassed(int missionsPassed) const;  // the id of the last one; 0 for none
};

}  // namespace Orvale
