#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A skin that the player can claim for nothing when he has won a mission. The game leads him to the button.
struct ConfigFreeSkinRecord {
    DESCRIBED_RECORD()
    int Mission = 0;       // the mission that the player must win
    std::string PicName;   // the skin, and not only its gun: "Blaster_1"
    int TutorialDesc = 0;  // id of the text that leads the player to the button
};

class ConfigFreeSkin : public VAzaveziru::GConfigDataTable<ConfigFreeSkinRecord> {
    void OnDataLoaded() override { RebuildIndexField("Mission"); }
};

}  // namespace Orvale
