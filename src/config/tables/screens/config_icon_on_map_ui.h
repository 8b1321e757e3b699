#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct IconOnMapUIConfig {
    DESCRIBED_RECORD()
    std::uint8_t iconID = 0;
    std::string funcAction;  // the feature behind the icon
    std::string type;        // missions by difficulty are "E", "M", "H", "NM" and "HL"
    std::string iconName;
    int missionUnlock = 0;  // winning this mission opens the feature
};

// The icons of the world map, and from which mission on their features are open.
class ConfigIconOnMapUI : public VAzaveziru::GConfigDataTable<IconOnMapUIConfig> {
public:
    ConfigIconOnMapUI() : GConfigDataTable("ConfigPointOnMap") {}

    IconOnMapUIConfig* GetConfigByID(std::uint8_t ID) const { return FindRecordByIndex("iconID", ID); }
    int GetMissionUnlockByFunctionName(std::string_view funcName) const;  // -1: open for everybody

    std::uint8_t GetRandomID(std::string_view type) const;  // the first of its type; 0 without one
    std::uint8_t GetRandomIDEasy() const { return GetRandomID("E"); }
    std::uint8_t GetRandomIDMedium() const { return GetRandomID("M"); }
    std::uint8_t GetRandomIDHard() const { return GetRandomID("H"); }
    std::uint8_t GetRandomIDNightmare() const { return GetRandomID("NM"); }
    std::uint8_t GetRandomIDHell() const { return GetRandomID("HL"); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
