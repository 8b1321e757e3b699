#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A skin that the player may try after a mission.
struct ConfigFreeSkinRecord {
    DESCRIBED_RECORD()
    int Mission = 0;
    std::string PicName;   // of the gun
    int TutorialDesc = 0;  // a text
};

class ConfigFreeSkin : public VAzaveziru::GConfigDataTable<ConfigFreeSkinRecord> {
    void OnDataLoaded() override { RebuildIndexField("Mission"); }
};

}  // namespace Orvale
