#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigSponsorTVItem {
    DESCRIBED_RECORD()
    int id = 0;
    int type = 0;  // of reward
    std::string icon;
    int value = 0;
};

// The rewards of the sponsor screen.
class ConfigSponsorTV : public VAzaveziru::GConfigDataTable<ConfigSponsorTVItem> {
public:
    ConfigSponsorTVItem* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    int GetTotalRecords() const { return count(); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
