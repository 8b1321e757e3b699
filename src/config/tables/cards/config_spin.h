#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A kind of spin in an older event, the mystery event. The player paid for each spin, and won a reward. This
// table has no file. Only code in src/unused/ reads the table.
struct ConfigSpinRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
    bool killtrak = false;     // whether a reward has a limited stock, see KillTrakStock
    std::string btnsprite;     // the sprite of the spin's button
    std::string textcolor;     // the colour of the button's text
    std::string textcolordis;  // the colour of this text if the button is switched off
    std::string extend;        // more settings, such as "mission:25|key:value"

    // Not a column: the mission that unlocks the spin, which is "mission" in `extend`. 0 if there is none.
    int unlockmission = 0;
    void ParseData();
};

class ConfigSpin : public VAzaveziru::GConfigDataTable<ConfigSpinRecord> {
public:
    ConfigSpinRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
