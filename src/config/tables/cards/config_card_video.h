#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A short film that shows what a card does. Only a few cards have one.
struct ConfigCardVideoRecord {
    DESCRIBED_RECORD()
    int ID = 0;          // the card, ConfigCardRecord::ID
    std::string Bundle;  // the name of the bundle (without ".qzobj"), and also of the film in it
};

class ConfigCardVideo : public VAzaveziru::GConfigDataTable<ConfigCardVideoRecord> {
public:
    ConfigCardVideoRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
