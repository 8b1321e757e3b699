#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigSponsorTVItem {
    DESCRIBED_RECORD()
    int id = 0;
    int type = 0;  // 0: cash, multiplied by the player's level; 1: gold
    std::string icon;
    int value = 0;  // the amount
};

// The rewards of a screen with advertisements, which is in src/unused/.
class ConfigSponsorTV : public VAzaveziru::GConfigDataTable<ConfigSponsorTVItem> {
public:
    ConfigSponsorTVItem* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    int GetTotalRecords() const { return count(); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
