#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct IconOnMapUIConfig {
    DESCRIBED_RECORD()
    std::uint8_t iconID = 0;
    std::string funcAction;  // the feature that the icon opens, such as "RaidBoss"; "Battle" for missions
    std::string type;        // for missions the difficulty, from easy to hard: "E", "M", "H", "HL", "NM"
    std::string iconName;    // the picture
    int missionUnlock = 0;   // the feature opens when the player has won this mission; 0: it is always open
};

// The icons of the world map. The table also decides which mission opens which feature.
class ConfigIconOnMapUI : public VAzaveziru::GConfigDataTable<IconOnMapUIConfig> {
public:
    ConfigIconOnMapUI() : GConfigDataTable("ConfigPointOnMap") {}  // an older name, only for the log

    IconOnMapUIConfig* GetConfigByID(std::uint8_t ID) const { return FindRecordByIndex("iconID", ID); }
    // The mission that opens a feature. -1 for an unknown feature, which is open for everybody.
    int GetMissionUnlockByFunctionName(std::string_view funcName) const;

    // Despite their names, these functions choose nothing at random. They return the first icon of a type, or
    // 0 if there is none.
    std::uint8_t GetRandomID(std::string_view type) const;
    std::uint8_t GetRandomIDEasy() const { return GetRandomID("E"); }
    std::uint8_t GetRandomIDMedium() const { return GetRandomID("M"); }
    std::uint8_t GetRandomIDHard() const { return GetRandomID("H"); }
    std::uint8_t GetRandomIDNightmare() const { return GetRandomID("NM"); }
    std::uint8_t GetRandomIDHell() const { return GetRandomID("HL"); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
