#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigCardVideoRecord {
    DESCRIBED_RECORD()
    int ID = 0;          // of the card
    std::string Bundle;  // without ".qzobj"; the clip in it has the same name
};

// The films that show what cards do.
class ConfigCardVideo : public VAzaveziru::GConfigDataTable<ConfigCardVideoRecord> {
public:
    ConfigCardVideoRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
