#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A quest of the Wheel of Fortune, a live event ("ELO"). The player gets tickets for the wheel. He can
// complete a quest several times, but has to do more each time: for example, kill 150 enemies, then 300.
struct ConfigELOQuestRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int questType = 0;          // a DailyQuestType
    int descriptionID = 0;      // text id
    int initObjective = 0;      // what the player has to reach the first time, such as 150 kills
    int stepObjective = 0;      // how much more the player has to reach each further time
    int limit = 0;              // how often the player can repeat the quest after the first time
    std::string strRewardType;  // always "TICKET"; nothing reads this
    int ticketReward = 0;       // tickets each time that the player completes the quest
};

class ConfigELOQuest : public VAzaveziru::GConfigDataTable<ConfigELOQuestRecord> {
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
