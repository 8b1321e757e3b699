#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct CardByProgressionGachaBoxRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int boxLevel = 0;  // the first one that this row is for
    float cardMultiplier = 0;
};

// How many more cards boxes hold as their level grows: rows from level 1 up.
class ConfigCardByProgressionGachaBox : public VAzaveziru::GConfigDataTable<CardByProgressionGachaBoxRecord> {
public:
    CardByProgressionGachaBoxRecord* GetConfigByBoxLevel(int boxLevel) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
