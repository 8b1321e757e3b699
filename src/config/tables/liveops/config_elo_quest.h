#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigELOQuestRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int questType = 0;
    int descriptionID = 0;
    int initObjective = 0;
    int stepObjective = 0;  // harder by this each time
    int limit = 0;
    std::string strRewardType;
    int ticketReward = 0;
};

// The wheel of fortune event: quests that pay tickets.
class ConfigELOQuest : public VAzaveziru::GConfigDataTable<ConfigELOQuestRecord> {
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
