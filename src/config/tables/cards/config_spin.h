#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigSpinRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string name;
    bool killtrak = false;
    std::string btnsprite;
    std::string textcolor;
    std::string textcolordis;  // while it can't be used
    std::string extend;        // "mission:25|key:value"

    int unlockmission = 0;  // the "mission" of `extend`
    void ParseData();
};

// The spins of the spin store.
class ConfigSpin : public VAzaveziru::GConfigDataTable<ConfigSpinRecord> {
public:
    ConfigSpinRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
